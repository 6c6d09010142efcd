/*
 * Builds the three questions that VellumoGameView asks: resume, restart and leave. AddQuestion
 * makes each one hidden, as a column of title, description and two buttons under a round icon, and
 * binds the buttons to the frame's answer methods. AddQuestions stores the popups in the frame,
 * which adjusts their texts and shows them later.
 */
#include "shell/gameview/GameFrameScene.h"
#include "shell/gameview/GameViewTexts.h"
#include "shell/gameview/VellumoGameView.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PopupPanel.h"

namespace {

constexpr float MARGIN = 48, TOP_MARGIN = 86, BOTTOM_MARGIN = 58;
constexpr Vec2 BUTTON{267, 104};
constexpr float RING = 132, DISC = 108;

// The button texts may stay empty, as in RESTART_QUESTION, where AdjustRestartTexts fills them
// before each showing.
struct Texts {
  StringaTradotta title, description, yes = InEveryLanguage(""), no = InEveryLanguage("");
};
constexpr Texts RESUME_QUESTION{.title = MatchTexts::CONTINUE_GAME,
                                .description = GameViewTexts::UNFINISHED_GAME,
                                .yes = GameViewTexts::CONTINUE,
                                .no = GameViewTexts::NEW_GAME};
constexpr Texts RESTART_QUESTION{.title = GameViewTexts::START_AGAIN, .description = GameViewTexts::GAME_WILL_BE_LOST};
constexpr Texts LEAVE_QUESTION{.title = GameViewTexts::LEAVE_TITLE,
                               .description = GameViewTexts::GAME_WILL_BE_LOST,
                               .yes = GameViewTexts::LEAVE,
                               .no = GameViewTexts::STAY};

using Answer = void (VellumoGameView::*)();

// The height of the panel depends on its texts.
ConfirmationPopupView& AddQuestion(SceneObject& canvas, VellumoGameView& frame, const char* name, const char* icon,
                                   const Texts& texts, Color yesColor, Answer yes, Answer no,
                                   Overlay::Comes comes = Overlay::Comes::WhenCalled) {
  // The height of 0 is a start value; FitToContent below lets the panel grow with its column.
  auto [object, panel] = AddPopupPanel(canvas, name, 0, comes);
  object.SetActive(false);
  auto& question = object.Add<ConfirmationPopupView>();
  // ShowResumePopup sets the delay of the sound through this transition.
  question.popup = *object.Get<BTransition>();
  panel.Add<ColumnLayout>(LineSettings{
      .spacing = 14, .padding = {.left = MARGIN, .top = TOP_MARGIN, .right = MARGIN, .bottom = BOTTOM_MARGIN}});
  PlaceOf(panel).FitToContent(false, true);

  // `panel` is a structured binding, which older compilers don't let a lambda capture directly,
  // hence the new reference of the same name.
  auto addText = [&panel = panel](const char* part, const StringaTradotta& text, const TextStyle& style, Color color) {
    Label& label =
        AddLabel(panel, part, At(CENTER, {}, {PANEL_WIDTH - 2 * MARGIN, 0}), text.GetStringaTradotta(), style, color);
    label.Place().FitToContent(false, true);
    return Ref(label);
  };
  question.title = addText("Title", texts.title, Look::TITLE, Look::INK);
  question.description = addText("Description", texts.description, Look::BODY, Look::INK_SOFT);

  // The buttons stand at the bottom of an area 104 + 44 = 148 high, so 44 stay free above them.
  SceneObject& buttons = AddElement(panel, "Buttons", At(CENTER, {}, {PANEL_WIDTH - 2 * MARGIN, BUTTON.y + 44}));
  auto addButton = [&](const char* part, float side, const StringaTradotta& text, Color color, Answer answer) {
    // The centres lie (267 + 24) / 2 = 145.5 to either side of the middle, which leaves a gap of
    // 24 between the buttons.
    Placement place = At(BOTTOM, {side * (BUTTON.x + 24) / 2, BUTTON.y / 2}, BUTTON);
    BButton& button = AddPaperButton(buttons, part, place, text.GetStringaTradotta(), color);
    button.callback.onTap.Bind(&frame, answer);
    Ref<Label> label = button.Object().Get<PaperButton>()->label;
    TextStyle oneLine = Look::BUTTON;
    // Long translations shrink to as little as 70% instead of wrapping.
    oneLine.wraps = false;
    oneLine.smallest = 0.7f;
    label->SetStyle(oneLine);
    label->Place().SetPlacement(Filling({.left = 24, .right = 24}));
    return label;
  };
  question.noText = addButton("No", -1, texts.no, Look::SAND, no);
  question.yesText = addButton("Yes", 1, texts.yes, yesColor, yes);

  Image& ring = AddImage(panel, "Ring", At(TOP, {}, {RING, RING}), "kit/disc-flat", Look::CARD);
  // Outside the column, the ring stays centred on the panel's upper edge. Its lower half reaches
  // 66 down, so TOP_MARGIN leaves 20 before the title.
  ring.Place().LeaveLayout(true);
  // The disc leaves (132 - 108) / 2 = 12 of the ring visible around it. Ask replaces its colour
  // with the game's.
  question.disc = AddImage(ring.Object(), "Disc", At(CENTER, {}, {DISC, DISC}), "kit/disc-flat", Look::SUN);
  AddImage(ring.Object(), "Icon", At(CENTER, {}, {64, 64}), std::string("kit/icon-") + icon, Look::INK);
  return question;
}

}  // namespace

void AddQuestions(SceneObject& canvas, VellumoGameView& frame) {
  // Unlike the other two, this question isn't the result of a tap on a button, so it is marked as
  // Unasked.
  frame.resumePopup = AddQuestion(canvas, frame, "ResumeQuestion", "play", RESUME_QUESTION, Look::PRIMARY,
                                  &VellumoGameView::OnResumeYes, &VellumoGameView::OnResumeNo, Overlay::Comes::Unasked);
  frame.restartPopup = AddQuestion(canvas, frame, "RestartQuestion", "restart", RESTART_QUESTION, Look::HARD,
                                   &VellumoGameView::OnRestartYes, &VellumoGameView::OnRestartNo);
  frame.confirmClosePopup = AddQuestion(canvas, frame, "LeaveQuestion", "home", LEAVE_QUESTION, Look::HARD,
                                        &VellumoGameView::OnConfirmCloseYes, &VellumoGameView::OnConfirmCloseNo);
}
