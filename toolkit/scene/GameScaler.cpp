#include "toolkit/scene/GameScaler.h"

#include "engine/core/SceneObject.h"

Camera& GameScaler::GetCamera() const {
  auto* camera = Object().Get<Camera>();
  if (!camera) throw std::logic_error("GameScaler without Camera in " + Object().name);
  return *camera;
}

void GameScaler::FitCamera() {
  Camera& camera = GetCamera();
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
