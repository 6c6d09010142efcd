#include "BrenvikFramework/StringaTradotta.h"
#include "engine/ui/Overlay.h"
#include "shell/popups/LoadingCover.h"
#include "shell/popups/TermsHyperlinkHandler.h"
#include "shell/startup/StartupTexts.h"
#include "shell/startup/WelcomePopupView.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PaperSheet.h"

namespace {

// Heights above the lower edge of the screen.
constexpr float CARD_HEIGHT = 704, HILL_HEIGHT = 794;
constexpr Vec2 PICTURE{664, 498};
// On taller screens the picture moves up by this fraction of the additional height.
constexpr float RISE = 0.3f;
constexpr float PICTURE_HEIGHT = 935 - RISE * 1334;

// The seconds that the cover takes to rise over the popup.
constexpr float COVERED_AFTER = 0.6f;

constexpr TextStyle ANSWER{.size = 38, .weight = FontWeight::Bold, .wraps = false, .smallest = 0.85f};

// Places the centre of an element `y` above the lower edge of its parent.
Placement FromBottom(float x, float y, Vec2 size) { return At(BOTTOM, {x, y}, size); }
Placement Sheet(float height) {
  return {.anchorMin = BOTTOM_LEFT, .anchorMax = BOTTOM_RIGHT, .pivot = BOTTOM, .size = {0, height}};
}

BButton& AddAnswer(SceneObject& card, const StringaTradotta& text, float x, Color color) {
  BButton& button =
      AddPaperButton(card, std::string(text.english), FromBottom(x, 84, {303, 104}), text.GetStringaTradotta(), color);
  button.Object().Get<PaperButton>()->label->SetStyle(ANSWER);
  button.Object().Add<DeliberateAnswer>();
  return button;
}

// Adds the question with its two answers. It is separate from the terms, which can't be refused here.
void AddQuestion(SceneObject& object, WelcomePopupView& popup) {
  SceneObject& card = AddImage(object, "Ads", FromBottom(0, 228, {690, 312}), "kit/round-24", Look::SAND).Object();
  AddImage(card, "Shield", At(TOP_LEFT, {74, -84}, {60, 60}), "kit/icon-shield", Look::INK);
  AddLabel(card, "Question", Filling({.left = 128, .top = 28, .right = 24, .bottom = 172}),
           StartupTexts::QUESTION.GetStringaTradotta(), Look::Left({.size = 27, .lineHeight = 40, .smallest = 0.85f}));
  AddAnswer(card, StartupTexts::REJECT, -163.5f, Look::CARD)
      .callback.onTap.Bind(&popup, &WelcomePopupView::RejectPressed);
  AddAnswer(card, StartupTexts::ACCEPT, 163.5f, Look::PRIMARY)
      .callback.onTap.Bind(&popup, &WelcomePopupView::AcceptPressed);
}

}  // namespace

void AddWelcomePopup(SceneObject& canvas) {
  SceneObject& object = AddElement(canvas, "Welcome", Filling());
  object.Add<CanvasGroup>();
  object.Add<Overlay>(Overlay::Comes::Unasked);
  // The popup is already visible when the cover falls, and disappears when the cover has risen again.
  object.Add<BTransition>().exitAnimation.opacity = OpacityAnimation{0, {.delay = COVERED_AFTER, .duration = 0.02f}};
  auto& popup = object.Add<WelcomePopupView>();

  AddBox(object, "Sky", Filling(), Look::SUN);
  FillWithPattern(object);
  AddSheet(object, "Hill", Sheet(HILL_HEIGHT), Look::SUN_DEEP);
  AddSheet(object, "Card", Sheet(CARD_HEIGHT), Look::CARD, PaperSheet::Edge::Mirrored);
  AddImage(object, "Picture", At({0.5f, RISE}, {0, PICTURE_HEIGHT}, PICTURE), "kit/pic-welcome");

  AddLabel(object, "Title", FromBottom(0, 554, {680, 72}), StartupTexts::WELCOME.GetStringaTradotta(), Look::TITLE);
  Label& consent = AddLabel(object, "Consent", FromBottom(0, 459, {650, 88}),
                            StartupTexts::CONSENT.GetStringaTradotta(), Look::BODY, Look::INK_SOFT);
  consent.catchesTouches = true;
  consent.Object().Add<TermsHyperlinkHandler>();

  AddQuestion(object, popup);
}
