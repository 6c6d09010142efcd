#pragma once

#include "engine/core/SceneObject.h"

// A hand that moves towards what it points at and back, again and again.
class PointingFinger : public Component {
 public:
  void OnCreate() override { rest = Object().LocalPosition(); }
  void OnFrame() override;

 private:
  Vec3 rest;
};
