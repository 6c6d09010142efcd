/*
 * Leads the player through a game's tutorial pages. The static Open stores the game, the callback
 * and whether this is the first time; the member Open then creates the pages and starts with the
 * first. The index `step` decides what is shown: PlayStep plays its animation, and UpdateButtons
 * sets the buttons and dots to match. Arrows and swipes both change it and then call StepChanged,
 * while OnFrame also gives hints to players who do nothing.
 */
#include "shell/popups/TutorialPopupView.h"

#include "foundation/Enforce.h"
#include "shell/popups/PopupManager.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/Children.h"

namespace {

// Pages count as finished slightly before they start again.
constexpr float LOOP_MARGIN = 0.06f;
constexpr int MS_BEFORE_HINT = 500, MS_UNTIL_HINT = 15000;
// After a tap, the hint waits until the tapped button is at rest.
constexpr float HINT_DELAY = 0.175f;
constexpr float SECONDS_BETWEEN_HINTS = 1;
// After this time a closed popup is certainly no longer visible.
constexpr float SECONDS_OF_CLOSING = 1;

}  // namespace

void TutorialPopupView::Open(const GameInfo& gameInfo, std::function<void()> onCloseCallback, bool isFirstTimeShowing) {
  PopupManager::instance->OpenPopup<TutorialPopupView>([&](TutorialPopupView& popup) {
    popup.gameInfo = gameInfo;
    popup.isFirstTimeShowing = isFirstTimeShowing;
    *popup.onCloseCallback = std::move(onCloseCallback);
  });
}

void TutorialPopupView::Open() {
  PrefixedLog("TutorialPopupView.Open").Info("gameInfo:" + gameInfo.id);
  nextBulger = okBulger = {};
  timeSinceChangedStep.Reset();
  TalquinPopupView::Open();
  EnableIfInactive("TutorialPopupView.Open - ", Attempt::First);
  head->color = gameInfo.gameColor;
  bannerImage->picture = gameInfo.gameIcon();
  stage->color = Look::Tint(gameInfo.gameColor);

  // The pages from the last time may still exist.
  if (instructionsInst) instructionsInst->Destroy();
  instructionsInst = Instantiate(*gameInfo.instructions(), content.Get());
  animator = instructionsInst->Get<Animator>();
  Enforce::NotNull(animator);
  // Must come before UpdateButtons, which colours the dots that exist.
  Utils::SetNumChildren<Image>(*progressDots, gameInfo.tutorialNumPages());
  step = 0;
  PlayStep();
  UpdateButtons(Change::Instant);
  EnableIfInactive("TutorialPopupView.Open - ", Attempt::Second);
}

void TutorialPopupView::PlayStep() {
  // The animation states count from 1, so step 0 plays "Step1".
  if (animator) AnimatorUtil::Play(*animator, "Base Layer", "Step" + std::to_string(step + 1));
  lastNormalizedTime = 0;
}

void TutorialPopupView::UpdateButtons(Change change) {
  // Must come before "OK" is set below. Once the last page was reached the flag stays false, so
  // "OK" still works after going back. With a single page, step 0 is the last one, and "OK" works
  // at once.
  if (IsLastStep()) isFirstTimeShowing = false;
  auto set = [&](const Ref<BButton>& button, bool active) {
    // Buttons that are already in the right state are left alone.
    if (button->IsActive() != active) button->SetActive(active, change == Change::Instant);
  };
  set(prevStep, step > 0);
  set(nextStep, !IsLastStep());
  set(okButton, !isFirstTimeShowing);

  for (SceneObject* part : {&prevStep->Object(), &nextStep->Object(), progressDots.Get()}) {
    part->SetActive(tutorialIsPaged());
  }
  auto dots = Utils::GetChildrenOfType<Image>(*progressDots, false);
  for (int i = 0; i < int(dots.size()); ++i) dots[i]->color = i == step ? selectedDotColor : unselectedDotColor;
}

void TutorialPopupView::StepChanged() {
  SoundParameters{.sound = {FindClip("sounds/page")}}.Play();
  PlayStep();
  UpdateButtons(Change::Animated);
  timeSinceChangedStep.Reset();
}

void TutorialPopupView::OnNextStepPressed() {
  // A swipe gets here even when "Next" is disabled. On the last page it must not raise `step` any
  // further, and points to "OK" instead.
  if (IsLastStep()) return OnNextPressedEvenWhenDisabled();
  ++step;
  StepChanged();
}

void TutorialPopupView::OnPrevStepPressed() {
  if (step == 0) return;
  --step;
  StepChanged();
}

void TutorialPopupView::OnNextPressedEvenWhenDisabled() {
  if (IsLastStep()) BulgeOk(HINT_DELAY, 1);
}

void TutorialPopupView::OnOkPressedEvenWhenDisabled() {
  if (isFirstTimeShowing && !IsLastStep()) BulgeNext(HINT_DELAY, 1);
}

void TutorialPopupView::BulgeNext(float delay, float timeMultiplier) {
  nextBulger.QuickBulge(*nextStep, {.delay = delay, .timeMultiplier = timeMultiplier * 1.3f, .bulgeAmount = 1.17f},
                        SECONDS_BETWEEN_HINTS);
}

void TutorialPopupView::BulgeOk(float delay, float timeMultiplier) {
  okBulger.QuickBulge(*okButton, {.delay = delay, .timeMultiplier = timeMultiplier * 1.3f, .bulgeAmount = 1.125f},
                      SECONDS_BETWEEN_HINTS);
}

void TutorialPopupView::OnFrame() {
  // A single page only needs "OK".
  if (!isOpen() || !tutorialIsPaged()) return;
  // A swipe to the left goes forward, one to the right goes back. Either ends this frame's work,
  // so no hint is given in the same frame.
  int swipe = swipeDetector->GetSwipe(SwipeDetector::AllowedPlanes::Horizontal).x;
  if (swipe < 0) return OnNextStepPressed();
  if (swipe > 0) return OnPrevStepPressed();

  if (!animator || timeSinceChangedStep.Ms() <= MS_BEFORE_HINT) return;
  int runs = int(animator->NormalizedTime() + LOOP_MARGIN);
  // A hint comes when the page has finished another run, or after 15 seconds without one. For
  // example, a normalized time of 0.95 gives int(1.01) = 1, which is more than the initial 0. That
  // 1 is then stored, so the next hint needs a second run or another 15 seconds.
  if (runs <= lastNormalizedTime && timeSinceChangedStep.Ms() <= MS_UNTIL_HINT) return;
  lastNormalizedTime = runs;
  timeSinceChangedStep.Reset();
  IsLastStep() ? BulgeOk(0, 1.2f) : BulgeNext(0, 1.2f);
}

void TutorialPopupView::ClosePressed() {
  // A second finger may tap after it was closed, and must not start a second game.
  if (!isOpen()) return;
  // The pages stay for another second, so that they don't vanish while the popup is still closing.
  // If it is opened again sooner, Open destroys them itself.
  if (instructionsInst) instructionsInst->DestroyAfter(SECONDS_OF_CLOSING);
  if (auto callback = std::exchange(*onCloseCallback, nullptr)) callback();
  // Starting a game closes all popups.
  if (isOpen()) TalquinPopupView::ClosePressed();
}
