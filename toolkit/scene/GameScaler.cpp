/*
 * Turns a fixed width of the world into the camera's half height, and does so again only when one
 * of the five remembered numbers differs from the last frame.
 */
#include "toolkit/scene/GameScaler.h"

#include <utility>

#include "engine/core/SceneObject.h"
#include "engine/draw/Screen.h"

Camera& GameScaler::GetCamera() const {
  auto* camera = Object().Get<Camera>();
  if (!camera) throw std::logic_error("GameScaler without Camera in " + Object().name);
  return *camera;
}

void GameScaler::OnFrame() {
  Vec2 screen = Screen::Get().Size();
  std::array seen{screen.x, screen.y, CameraTargetWidth, MinCameraAspect, MaxCameraAspect};
  // `lastSeen` starts with zeros, so the first OnFrame always fits.
  if (std::exchange(lastSeen, seen) != seen) FitCamera();
}

void GameScaler::FitCamera() {
  Camera& camera = GetCamera();
  // With the default limit of 1, a screen twice as wide as high counts as square: the half height
  // is 2.5, and 10 units are seen across.
  float aspect = std::max(std::min(camera.Aspect(), MaxCameraAspect), MinCameraAspect);
  camera.halfHeight = CameraTargetWidth / aspect / 2;
}

Camera& AddGameCamera(SceneObject& root, float seenWidth, float widestAspect) {
  SceneObject& object = root.AddChild("Camera");
  object.SetLocalPosition({0, 0, -10});
  Camera& camera = object.Add<Camera>();
  auto& scaler = object.Add<GameScaler>();
  scaler.CameraTargetWidth = seenWidth;
  scaler.MaxCameraAspect = widestAspect;
  return camera;
}
