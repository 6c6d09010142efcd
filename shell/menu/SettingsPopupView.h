#pragma once

#include "engine/ui/Slider.h"
#include "shell/menu/ToggleButton.h"
#include "shell/popups/PopupView.h"

// The player's settings for sound, drawing, vibration and ads. Every change takes effect at once.
class SettingsPopupView : public TalquinPopupView {
 public:
  Ref<Slider> volumeSlider, renderSlider, fpsSlider;
  // The values of the sliders, in words or numbers.
  Ref<Label> volumeText, renderText, fpsText;
  // Only one of them is visible, as the consent form has its own settings.
  Ref<SceneObject> targetedAdsWrapper, umpButtonWrapper;
  Ref<ToggleButton> targetedAdsToggle, hapticsToggle;
  // Never shown, as players can change their answers in the consent form.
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
