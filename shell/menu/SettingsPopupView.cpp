/*
 * Connects the widgets of the settings popup with the stored settings. The slider handlers write
 * through SettingsManager and the toggles write to the user models, and both ask for the change to
 * be stored right away. Opening the popup reads the settings back into the sliders. The labels are
 * written from SettingsManager too, so they show what it holds and not the raw slider position.
 */
#include "shell/menu/SettingsPopupView.h"

#include <fmt/format.h>

#include "BrenvikFramework/StringaTradotta.h"
#include "foundation/User.h"
#include "services/ads/UMPManager.h"
#include "shell/menu/MenuTexts.h"
#include "shell/menu/SettingsManager.h"

namespace {

using Persist = SettingsManager::Persist;

}  // namespace

void SettingsPopupView::OnCreate() {
  TalquinPopupView::OnCreate();
  *targetedAdsToggle->getValue = [] { return User::instance().targetedAds; };
  *targetedAdsToggle->setValue = [](bool on) {
    User::instance().targetedAds = on;
    User::instance().Save();
  };
  *hapticsToggle->getValue = [] { return VellumoUser::instance().hapticFeedbackEnabled; };
  *hapticsToggle->setValue = [](bool on) {
    VellumoUser::instance().hapticFeedbackEnabled = on;
    VellumoUser::instance().Save();
  };
  resetConsentButton->SetActive(false);
}

void SettingsPopupView::Open() {
  TalquinPopupView::Open();
  const SettingsManager& settings = *SettingsManager::Instance;
  volumeSlider->Show(settings.volume());
  renderSlider->Show(settings.renderScaleStep());
  fpsSlider->Show(settings.frameRateStep());
  UpdateTexts();
  // Asked again at each opening, so the choice between the two wrappers follows the current
  // answer.
  bool hasForm = UMPManager::instance().umpApplies();
  umpButtonWrapper->SetActive(hasForm);
  targetedAdsWrapper->SetActive(!hasForm);
}

void SettingsPopupView::OnVolumeUpdate(float volume) {
  SettingsManager::Instance->SetVolume(volume, Persist::Yes);
  UpdateTexts();
}

void SettingsPopupView::OnResolutionUpdated(float renderScaleStep) {
  SettingsManager::Instance->SetRenderScaleStep(renderScaleStep, Persist::Yes);
  UpdateTexts();
}

void SettingsPopupView::OnMaximumFPSUpdated(float fpsStep) {
  SettingsManager::Instance->SetFrameRateStep(fpsStep, Persist::Yes);
  UpdateTexts();
}

void SettingsPopupView::UpdateTexts() {
  const SettingsManager& settings = *SettingsManager::Instance;
  volumeText->SetText(fmt::format("{:.0f} %", settings.volume() * 100));
  // The cast cuts off the fraction: a step of 0.5 gives 1.5 and so entry 1. A step of 1 gives 3,
  // which the clamp brings back to 2.
  int quality = std::clamp(int(settings.renderScaleStep() * 3), 0, 2);
  renderText->SetText(MenuTexts::QUALITIES[quality].GetStringaTradotta());
  fpsText->SetText(std::to_string(settings.frameRateTarget()));
}

void SettingsPopupView::ChangePrivacyOptions() { UMPManager::instance().ChangePrivacyOptions(); }
