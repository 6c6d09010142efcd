#pragma once

#include <memory>
#include <vector>

#include "engine/physics/Body3D.h"

// Makes an object fall, roll and collide in space, using the colliders on the object and below it. Its values and the
// object's position may be changed at any time, with effect from the next physics step.
//
// An object that is deactivated loses its speed, as it may be reused for something else.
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
