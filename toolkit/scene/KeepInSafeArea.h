#pragma once

#include "engine/core/SceneObject.h"

// Fits a rectangle into the part of the screen that no notch or system bar covers. Its parent must cover the whole
// screen.
class KeepInSafeArea : public Component {
 public:
  void OnFirstFrame() override { Fit(); }
  void OnFrame() override { Fit(); }

 private:
  void Fit();
};

using KeepInSafeAreaTight = KeepInSafeArea;

// Adds a rectangle for everything that must not lie under a notch.
SceneObject& AddSafeArea(SceneObject& canvas);
