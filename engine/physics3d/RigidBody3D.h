#pragma once

#include <memory>
#include <vector>

#include "engine/physics/Body3D.h"

// Makes an object fall, roll and collide in space, with the colliders on and below it. Code may change its numbers, and
// the object's place, at any time; they count from the next physics step on.
//
// An object that is made inactive loses its speed, as it may come back as something else.
class RigidBody3D final : public Body3D {
 public:
  void Push(Vec3 force, std::optional<Vec3> point = {}) override { pushes->push_back({force, point}); }

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Simulation3D;
  struct PushAt {
    Vec3 force;
    std::optional<Vec3> point;
  };

  // Since the last physics step.
  Transient<std::vector<PushAt>> pushes;
  Transient<std::shared_ptr<class Solid3D>> solid;
};
