#pragma once

#include "BrenvikFramework/BButton.h"
#include "shell/match/GameInfo.h"
#include "shell/popups/PopupView.h"
#include "toolkit/scene/AnimUtils.h"
#include "toolkit/scene/Animator.h"
#include "toolkit/touch/SwipeDetector.h"

// Explains a game on one or more pages. The first time, "OK" only works after the last page was shown. Players who do
// nothing are shown where to tap.
class TutorialPopupView : public TalquinPopupView {
 public:
  Ref<Image> head, bannerImage, stage;
  // The parent of the game's pages while they are shown.
  Ref<SceneObject> content;
  Ref<BButton> prevStep, nextStep, okButton;
  // Must contain at least one dot.
  Ref<SceneObject> progressDots;
  Color selectedDotColor, unselectedDotColor;
  Ref<SwipeDetector> swipeDetector;

  using TalquinPopupView::Open;
  // `onCloseCallback` is called however the player closes the popup.
  static void Open(const GameInfo& gameInfo, std::function<void()> onCloseCallback, bool isFirstTimeShowing);

  void OnNextStepPressed();
  void OnPrevStepPressed();
  void OkPressed() { ClosePressed(); }
  void DoClose() { ClosePressed(); }
  // Called for taps on the buttons while they are disabled.
  void OnNextPressedEvenWhenDisabled();
  void OnOkPressedEvenWhenDisabled();

  void Open() override;
  void ClosePressed() override;
  void OnFrame() override;

 private:
  bool tutorialIsPaged() const { return gameInfo.tutorialNumPages() > 1; }
  bool IsLastStep() const { return step >= gameInfo.tutorialNumPages() - 1; }
  void StepChanged();
  void PlayStep();
  enum class Change { Animated, Instant };
  void UpdateButtons(Change change);
  void BulgeNext(float delay, float timeMultiplier);
  void BulgeOk(float delay, float timeMultiplier);

  GameInfo gameInfo;
  Transient<std::function<void()>> onCloseCallback;
  Ref<SceneObject> instructionsInst;
  Ref<Animator> animator;
  int step = 0;
  bool isFirstTimeShowing = false;
  Bulger nextBulger, okBulger;
  TimerExcludingAppPauses timeSinceChangedStep;
  // How often the page had been played when this was last checked.
  int lastNormalizedTime = 0;
};

void AddTutorialPopup(SceneObject& canvas);
