/*
 * Keeps the settings model and the running app in step: each setter stores the value as given,
 * applies it to the engine and saves only if asked. Loading sends the stored values through the
 * same setters, without saving them again.
 */
#include "shell/menu/SettingsManager.h"

#include "engine/app/App.h"
#include "engine/sound/Mixer.h"
#include "services/ads/AdsManager.h"

void SettingsManager::OnCreate() {
  Instance = this;
  // Has to come first, since the stored step is scaled to the maximum found here.
  GetBestFrameRate();
  LoadSettings();
}

void SettingsManager::GetBestFrameRate() {
  // A display slower than the minimum yields the minimum, so the range is never negative.
  if (getFrameRateMaxBestValue) frameRateMaxValue = std::max(App::Current()->DisplayRate(), frameRateMinValue);
}

void SettingsManager::LoadSettings() {
  settingsModel->Load();
  SetVolume(settingsModel->volume, Persist::No);
  SetRenderScaleStep(settingsModel->renderScaleStep, Persist::No);
  SetFrameRateStep(settingsModel->fpsTargetStep, Persist::No);
  OnSettingsLoaded.Raise();
}

void SettingsManager::SetVolume(float newVolume, Persist persist) {
  settingsModel->volume = newVolume;
  Mixer::Get().SetVolume(newVolume);
  AdsManager::instance().volume = newVolume;
  SaveIf(persist);
}

void SettingsManager::SetRenderScaleStep(float step, Persist persist) {
  settingsModel->renderScaleStep = step;
  App::Current()->GetWindow().renderScale =
      std::lerp(renderScaleMinValue, renderScaleMaxValue, std::clamp(step, 0.f, 1.f));
  SaveIf(persist);
}

void SettingsManager::SetFrameRateStep(float step, Persist persist) {
  settingsModel->fpsTargetStep = step;
  // With a range of 30 to 120, step 0.5 gives 75. Fractions are cut off.
  frameRate = int(std::clamp(step, 0.f, 1.f) * float(frameRateMaxValue - frameRateMinValue) + float(frameRateMinValue));
  App& app = *App::Current();
  // 0 means the display's own rate. It is steadier than a limit with the same value.
  app.frameRate = frameRate == app.DisplayRate() ? 0 : frameRate;
  SaveIf(persist);
}
