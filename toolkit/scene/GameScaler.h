#pragma once

#include <array>

#include "engine/draw/Camera.h"

// Makes its camera show a certain width of the world on any screen. On very narrow and very wide screens it shows the
// same height as at the limit. A game can zoom the camera itself, which lasts until the screen or one of the three
// fields below changes.
class GameScaler : public Component {
 public:
  // In units of the world.
  float CameraTargetWidth = 5;
  // Ratios of width to height.
  float MinCameraAspect = 0;
  float MaxCameraAspect = 1;

  // The size of the area that the camera sees now.
  float CameraHeigth() const { return GetCamera().ViewSize().y; }
  float CameraWidth() const { return GetCamera().ViewSize().x; }

  // Sets the size at once. Only call this if you need it before the next frame.
  void FitCamera();

  // A game is drawn once before its first OnFrame.
  void OnEnable() override { FitCamera(); }
  void OnFrame() override;

 private:
  Camera& GetCamera() const;

  // The size of the screen and the three numbers, as they were in the last frame.
  std::array<float, 5> lastSeen{};
};

// Adds a game's own camera, which sees `seenWidth` units of the world from side to side, or more if the screen is wider
// than `widestAspect`.
Camera& AddGameCamera(SceneObject& root, float seenWidth, float widestAspect = 1);
