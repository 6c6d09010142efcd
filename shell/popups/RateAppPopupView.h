#pragma once

#include <array>

#include "shell/popups/PopupView.h"

// Asks how the player likes the app, in stars. Up to three, and five, end the questions for good; five also lead to the
// store where there is one.
class RateAppPopupView : public TalquinPopupView {
 public:
  // Seconds between two stars, and from the last one to what follows.
  float starDelay = 0.25f, closeDelay = 0.6f;
  AnimationCurve starAppearAnimationCurve;
  float starAppearDuration = 0.3f, starDisappearDuration = 0.2f;
  // Each holds its lit star: "Star1_Full" to "Star5_Full".
  std::array<Ref<SceneObject>, 5> stars;

  void Open() override;
  // From 1 to 5. Only the first one counts.
  void StarPressed(int number);
  void LaterPressed();
  void ClosePressed() override { LaterPressed(); }

 private:
  void Reset();
  Routine AnswerCo(int number);
  void YesPressed();
  void DislikePressed();
  void ShowStar(int number);
  void HideStar(int number);
  void PulseStar(int number);
  SceneObject& GetFullStar(int number) const;

  bool pressed = false;
};

void AddRateAppPopup(SceneObject& canvas);
