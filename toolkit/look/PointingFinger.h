#pragma once

#include <optional>

#include "engine/core/SceneObject.h"

// A hand that moves towards what it points at and back, a few times whenever it appears or points at something else.
// Then it lies still, so that the screen can rest while the player thinks.
class PointingFinger : public Component {
 public:
  void OnCreate() override { rest = Object().LocalPosition(); }
  void OnEnable() override { pointsFrom.reset(); }
  void OnFrame() override;

 private:
  Vec3 rest;
  // Where what carries it stands, and since when.
  std::optional<Vec3> pointsFrom;
  double start = 0;
};
