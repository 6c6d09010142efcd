/*
 * Keeps three numbers in memory and copies them from and to the stored preferences. The
 * constructor reads nothing, so each field is 1 until Load is called.
 */
#pragma once

#include "foundation/ModelBase.h"

// The player's settings for sound and drawing, each from 0 to 1. Must be loaded by its owner.
class SettingsModel : public ModelBase {
 public:
  SettingsModel() : ModelBase("SettingsModel", std::nullopt) {}

  float volume = 1;
  float renderScaleStep = 1;
  float fpsTargetStep = 1;

  void Load() override {
    // The fallbacks equal the initial values of the fields, so a missing key gives the same
    // setting as a new object.
    volume = GetPrefFloat(VOLUME_PREF, 1);
    renderScaleStep = GetPrefFloat(RENDER_SCALE_STEP_PREF, 1);
    fpsTargetStep = GetPrefFloat(FPS_TARGET_STEP_PREF, 1);
  }
  void Save() override {
    SetPrefFloat(VOLUME_PREF, volume);
    SetPrefFloat(RENDER_SCALE_STEP_PREF, renderScaleStep);
    SetPrefFloat(FPS_TARGET_STEP_PREF, fpsTargetStep);
    ModelBase::Save();
  }

 private:
  static constexpr std::string_view VOLUME_PREF = "volume";
  static constexpr std::string_view RENDER_SCALE_STEP_PREF = "renderScaleStep";
  static constexpr std::string_view FPS_TARGET_STEP_PREF = "fpsTargetStep";
};
