#include "shell/menu/SettingsManager.h"

#include "engine/app/App.h"
#include "engine/sound/Mixer.h"
#include "services/ads/AdsManager.h"

void SettingsManager::OnCreate() {
  Instance = this;
  GetBestFrameRate();
  LoadSettings();
}

void SettingsManager::GetBestFrameRate() {
  if (getFrameRateMaxBest) frameRateMax = std::max(App::Current()->DisplayRate(), frameRateMin);
}

void SettingsManager::LoadSettings() {
  model->Load();
  SetVolume(model->volume, Persist::No);
  SetRenderScaleStep(model->renderScaleStep, Persist::No);
  SetFrameRateStep(model->fpsTargetStep, Persist::No);
  OnSettingsLoaded.Raise();
}

void SettingsManager::SetVolume(float newVolume, Persist persist) {
  model->volume = newVolume;
  Mixer::Get().SetVolume(newVolume);
  AdsManager::instance().volume = newVolume;
  SaveIf(persist);
}

void SettingsManager::SetRenderScaleStep(float step, Persist persist) {
  model->renderScaleStep = step;
  App::Current()->GetWindow().renderScale = std::lerp(renderScaleMin, renderScaleMax, std::clamp(step, 0.f, 1.f));
  SaveIf(persist);
}

void SettingsManager::SetFrameRateStep(float step, Persist persist) {
  model->fpsTargetStep = step;
  frameRate = int(std::clamp(step, 0.f, 1.f) * float(frameRateMax - frameRateMin) + float(frameRateMin));
  App& app = *App::Current();
  // The rate of the display is kept best by following it.
  app.frameRate = frameRate == app.DisplayRate() ? 0 : frameRate;
  SaveIf(persist);
}
