#pragma once

#include <array>

#include "engine/draw/Camera.h"

// Lets its camera see a game of a certain width, whatever the screen. On very narrow and very wide screens the height
// stays as it is at the limit. A game may zoom the camera until the screen or one of these numbers changes.
class GameScaler : public Component {
 public:
  // In units of the world.
  float CameraTargetWidth = 5;
  // Width to height.
  float MinCameraAspect = 0;
  float MaxCameraAspect = 1;

  // What the camera sees now.
  float CameraHeigth() const { return GetCamera().ViewSize().y; }
  float CameraWidth() const { return GetCamera().ViewSize().x; }

  // Right now, for those who need the size before the next frame.
  void FitCamera();

  // A game is drawn once before its first OnFrame.
  void OnEnable() override { FitCamera(); }
  void OnFrame() override;

 private:
  Camera& GetCamera() const;

  // The size of the screen and the three numbers, as they were in the last frame.
  std::array<float, 5> lastSeen{};
};

// A game's own camera, which sees so many units of the world from side to side.
Camera& AddGameCamera(SceneObject& root, float seenWidth, float widestAspect = 1);
