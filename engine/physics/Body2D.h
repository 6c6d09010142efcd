#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "engine/physics/Collider2D.h"

enum class BodyKind {
  Dynamic,    // falls, is pushed and bounces
  Kinematic,  // stands where code puts it; its velocity waits until it is dynamic again
};

// Makes an object move by itself: with the colliders on and below the object it falls, pushes and rolls. Code may
// change its numbers, and the object's place, at any time; they count from the next physics step on.
//
// An object that is made inactive loses its speed, as it may come back as something else.
class Body2D : public Component {
 public:
  BodyKind kind = BodyKind::Dynamic;
  float mass = 1;
  float gravityScale = 1;
  float linearDrag = 0;
  float angularDrag = 0.05f;
  // For fast, small bodies, which would pass through other moving ones.
  bool isBullet = false;
  // Units per second, up to 100.
  Vec2 velocity;
  // Degrees per second.
  float angularVelocity = 0;

  // A force at a point of the world that lasts for the next physics step.
  void Push(Vec2 force, Vec2 point);

  // Whether it moved lately. One that lies still for half a second falls asleep until something touches it.
  bool IsAwake() const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Simulation2D;
  struct Simulated;
  Transient<std::shared_ptr<Simulated>> simulated;
};
