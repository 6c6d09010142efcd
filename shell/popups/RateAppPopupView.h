#pragma once

#include <array>

#include "shell/popups/PopupView.h"

// Asks how many stars the player gives the app. With up to three stars, or five, the player is never asked again. Five
// also open the store, if there is one.
class RateAppPopupView : public TalquinPopupView {
 public:
  // The seconds between two stars, and after the last one.
  float starDelay = 0.25f, closeDelay = 0.6f;
  AnimationCurve starAppearAnimationCurve;
  float starAppearDuration = 0.3f, starDisappearDuration = 0.2f;
  // Each contains its lit star: "Star1_Full" to "Star5_Full".
  std::array<Ref<SceneObject>, 5> stars;

  void Open() override;
  // From 1 to 5. Only the first call counts.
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
