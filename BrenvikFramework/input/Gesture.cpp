/*
 * Reduces two touches to one pose of midpoint, distance and angle, and hands the end of the
 * gesture to the touchable that the first touch belongs to.
 */
#include "BrenvikFramework/input/Gesture.h"

#include "BrenvikFramework/input/BTouchable.h"

Gesture::Gesture(BTouch& first, BTouch& second)
    : touch_1(first), touch_2(second), tempoInizioGesture(Clock::Get().RealTime()), manager(first.GetTouchable()) {
  initial = now = previous = FindPose();
}

void Gesture::Destroy() { manager->DestroyGesture(); }
void Gesture::Cancel() { manager->CancelGesture(); }

Gesture::Pose Gesture::FindPose() const {
  // Once a finger is gone, the last stored pose stands in.
  if (!touch_1 || !touch_2) return now;
  const BTouch &a = *touch_1, &b = *touch_2;
  Camera* camera = a.GetTouchable().GetCamera();
  Quaternion view = camera ? camera->Object().Rotation() : Quaternion{};
  Vec3 line = a.positionWorld - b.positionWorld, up = view * Vec3{0, 1, 0}, forward = view * Vec3{0, 0, 1};
  // A line along the camera's up gives 0; with an unrotated camera, (1, 0, 0) gives atan2(-1, 0),
  // so -90 degrees.
  float radians = std::atan2(forward.Dot(up.Cross(line)), line.Dot(up));
  return {.posizioneMediaScreen = Lerp(a.positionScreen, b.positionScreen, 0.5f),
          .posizioneMediaWorld = Lerp(a.positionWorld, b.positionWorld, 0.5f),
          .distanzaTocchiScreen = (a.positionScreen - b.positionScreen).Length(),
          .distanzaTocchiWorld = line.Length(),
          .rotazione = radians * (180 / std::numbers::pi_v<float>)};
}
