#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "foundation/SettingsModel.h"

// Applies and stores the player's settings for sound and drawing. Each is a step from 0 to 1.
class SettingsManager : public Component {
 public:
  static inline Ref<SettingsManager> Instance;

  Event<> OnSettingsLoaded;

  // The resolution that is drawn, relative to that of the screen.
  float renderScaleMinValue = 0.5f, renderScaleMaxValue = 1;
  int frameRateMinValue = 30, frameRateMaxValue = 60;
  // Whether the highest frame rate is that of the display.
  bool getFrameRateMaxBestValue = true;

  enum class Persist { No, Yes };
  void SetVolume(float newVolume, Persist persist);
  void SetRenderScaleStep(float step, Persist persist);
  void SetFrameRateStep(float step, Persist persist);
  void LoadSettings();
  void SaveSettings() { settingsModel->Save(); }

  float volume() const { return settingsModel->volume; }
  float renderScaleStep() const { return settingsModel->renderScaleStep; }
  float frameRateStep() const { return settingsModel->fpsTargetStep; }
  // Frames per second.
  int frameRateTarget() const { return frameRate; }

  void OnCreate() override;

 private:
  void GetBestFrameRate();
  void SaveIf(Persist persist) {
    if (persist == Persist::Yes) SaveSettings();
  }

  Transient<SettingsModel> settingsModel;
  int frameRate = 0;
};
