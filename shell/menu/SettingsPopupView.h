#pragma once

#include "engine/ui/Slider.h"
#include "shell/menu/ToggleButton.h"
#include "shell/popups/PopupView.h"

// Sound, drawing, vibration and ads as the player wants them. Every change counts at once.
class SettingsPopupView : public TalquinPopupView {
 public:
  Ref<Slider> volumeSlider, renderSlider, fpsSlider;
  // What the sliders say, in words or numbers.
  Ref<Label> volumeText, renderText, fpsText;
  // Only one of them is seen: the consent form has its own settings.
  Ref<SceneObject> targetedAdsWrapper, umpButtonWrapper;
  Ref<ToggleButton> targetedAdsToggle, hapticsToggle;
  // Never seen: the consent form keeps its answers, and lets the player change them.
  Ref<SceneObject> resetConsentButton;

  void OnVolumeUpdate(float volume);
  void OnResolutionUpdated(float renderScaleStep);
  void OnMaximumFPSUpdated(float fpsStep);
  void ChangePrivacyOptions();
  void ResetConsent() {}

  void OnCreate() override;
  void Open() override;

 private:
  void UpdateTexts();
};

void AddSettingsPopup(SceneObject& canvas);
