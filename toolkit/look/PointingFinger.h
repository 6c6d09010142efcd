#pragma once

#include <optional>

#include "engine/core/SceneObject.h"

// A hand that moves towards its target and back a few times, whenever it appears or gets another target. Then it stays
// still, so that nothing has to be redrawn while the player thinks.
class PointingFinger : public Component {
 public:
  void OnCreate() override { rest = Object().LocalPosition(); }
  void OnEnable() override { pointsFrom.reset(); }
  void OnFrame() override;

 private:
  Vec3 rest;
  // The position of its parent, and since when it has been there.
  std::optional<Vec3> pointsFrom;
  double start = 0;
};
