/*
 * Builds the tutorial popup and fills the references that TutorialPopupView works with. The game's
 * own colours, picture and pages are put in when it opens. "Next" and "OK" each have two bindings:
 * the button's own callback, and a DisabledTap that leads to a hint while the button is disabled.
 */
#include "shell/popups/PopupTexts.h"
#include "shell/popups/TutorialPopupView.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PopupPanel.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace {

constexpr float TUTORIAL_HEIGHT = 1060;
constexpr float PICTURE = 180;
constexpr float PAGE_FROM_TOP = 312, BUTTONS_FROM_TOP = 898;
constexpr Color DOT = Hex(0xD3C09C);

// Reports taps that start while its button is disabled.
class DisabledTap : public Component, public PointerDownHandler, public ClickHandler {
 public:
  Event<> onTap;

  // The state is noted when the touch begins, because the tap itself can change it. A tap on
  // "Next" that leads to the last page disables that button, and a check in OnClick could then
  // take it for a tap on a disabled button.
  void OnPointerDown(PointerEvent&) override { wasDisabled = !Object().Get<BButton>()->IsActive(); }
  void OnClick(PointerEvent&) override {
    if (wasDisabled) onTap.Raise();
  }

 private:
  bool wasDisabled = false;
};

}  // namespace

void AddTutorialPopup(SceneObject& canvas) {
  auto [object, panel] = AddPopupPanel(canvas, "Tutorial", TUTORIAL_HEIGHT);
  auto& popup = object.Add<TutorialPopupView>();
  popup.head = AddPopupHead(panel, PopupHead::Low, Look::SUN);
  popup.bannerImage = AddImage(panel, "Picture", InPanel(0, 8, {PICTURE, PICTURE}), "icons/chess");
  AddLabel(panel, "Title", InPanel(0, 220, {558, 64}), PopupTexts::HOW_TO_PLAY.GetStringaTradotta(), Look::TITLE);

  popup.stage = AddImage(panel, "Stage", InPanel(0, PAGE_FROM_TOP, TUTORIAL_STAGE), "kit/round-24");
  popup.stage->picture = popup.stage->picture.Scaled(32.f / 24);
  popup.content = AddElement(panel, "Content", InPanel(0, PAGE_FROM_TOP, TUTORIAL_PAGE));
  SceneObject& dots = AddElement(panel, "Dots", InPanel(0, 828, {558, 20}));
  dots.Add<RowLayout>(LineSettings{.spacing = 12});
  // One dot is enough here, as Open sets their number to the number of pages.
  AddImage(dots, "Dot", At(CENTER, {}, {20, 20}), "kit/dot");
  popup.progressDots = dots;
  popup.selectedDotColor = Look::INK;
  popup.unselectedDotColor = DOT;
  popup.swipeDetector = object.Add<SwipeDetector>();

  // `panel` comes from a structured binding, which not every compiler lets a lambda capture
  // directly, so it is captured through a new reference.
  auto addArrow = [&panel = panel](const char* name, float x, const char* icon) -> BButton& {
    // The arrows are 92 high and "OK" is 104, so an offset of 6 puts their centres on one line.
    return AddRoundButton(panel, name, InPanel(x, BUTTONS_FROM_TOP + 6, {92, 92}), icon, Look::PRIMARY);
  };
  popup.prevStep = addArrow("Previous", -253, "arrow-left");
  popup.prevStep->callback.onTap.Bind(&popup, &TutorialPopupView::OnPrevStepPressed);
  popup.nextStep = addArrow("Next", 253, "arrow-right");
  popup.nextStep->callback.onTap.Bind(&popup, &TutorialPopupView::OnNextStepPressed);
  popup.nextStep->Object().Add<DisabledTap>().onTap.Bind(&popup, &TutorialPopupView::OnNextPressedEvenWhenDisabled);
  popup.okButton =
      AddPaperButton(panel, "Ok", InPanel(0, BUTTONS_FROM_TOP, {322, 104}), PopupTexts::OK.GetStringaTradotta());
  popup.okButton->callback.onTap.Bind(&popup, &TutorialPopupView::OkPressed);
  // "OK" is disabled the first time until the last page was reached. A tap on it before that
  // points to "Next".
  popup.okButton->Object().Add<DisabledTap>().onTap.Bind(&popup, &TutorialPopupView::OnOkPressedEvenWhenDisabled);
  AddCloseButton(panel, popup);
}
