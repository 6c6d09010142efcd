#pragma once

#include <optional>

#include "engine/physics/Body2D.h"

// A body in space, as seen by code that pushes it or asks for its speed. Scenes add a RigidBody3D.
class Body3D : public Component {
 public:
  BodyKind kind = BodyKind::Dynamic;
  float mass = 1;
  float linearDrag = 0;
  float angularDrag = 0.05f;
  // The speed of its centre of mass, in units per second.
  Vec3 velocity;
  // Degrees per second about the axes of the world.
  Vec3 angularVelocity;

  // Applies a force during the next physics step, at a point in the world or, by default, at the centre of mass, which
  // doesn't rotate it. An impulse is a force of impulse / PHYSICS_STEP.
  virtual void Push(Vec3 force, std::optional<Vec3> point = {}) = 0;
};
