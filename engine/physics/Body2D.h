#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "engine/physics/Collider2D.h"

enum class BodyKind {
  Dynamic,    // falls, is pushed and bounces
  Kinematic,  // only moved by code; its velocity has no effect until it is dynamic again
};

// Simulates an object: it falls, pushes and rolls, using the colliders on the object and below it. Its values and the
// object's position may be changed at any time, with effect from the next physics step.
//
// An object that is deactivated loses its speed, as it may be reused for something else.
class Body2D : public Component {
 public:
  BodyKind kind = BodyKind::Dynamic;
  float mass = 1;
  float gravityScale = 1;
  float linearDrag = 0;
  float angularDrag = 0.05f;
  // For small, fast bodies, which could otherwise pass through other moving ones.
  bool isBullet = false;
  // Units per second, up to 100.
  Vec2 velocity;
  // Degrees per second.
  float angularVelocity = 0;

  // Applies a force at a point in the world during the next physics step. Does nothing before the body's first step.
  void Push(Vec2 force, Vec2 point);

  // A body that lies still for half a second falls asleep until something touches it.
  bool IsAwake() const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Simulation2D;
  struct Simulated;
  Transient<std::shared_ptr<Simulated>> simulated;
};
