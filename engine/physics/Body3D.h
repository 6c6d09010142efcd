#pragma once

#include <optional>

#include "engine/physics/Body2D.h"

// A body in space, as those know it who push it or ask for its speed. Scenes add a RigidBody3D.
class Body3D : public Component {
 public:
  BodyKind kind = BodyKind::Dynamic;
  float mass = 1;
  float linearDrag = 0;
  float angularDrag = 0.05f;
  // Units per second, of the middle of its mass.
  Vec3 velocity;
  // Degrees per second about the axes of the world.
  Vec3 angularVelocity;

  // A force that lasts for the next physics step: at a point of the world, or at the middle of its mass, which does not
  // turn it. An impulse is a force of impulse / PHYSICS_STEP.
  virtual void Push(Vec3 force, std::optional<Vec3> point = {}) = 0;
};
