#pragma once

#include <optional>
#include <vector>

#include "engine/core/World.h"
#include "engine/physics/Body3D.h"
#include "engine/physics/Physics2D.h"

// A box or a ball in space that can be touched and queried. RigidBody3Ds collide with it.
class Collider3D : public Component {
 public:
  static Collider3D Box(Vec3 size, Vec3 centre = {}) { return {size, centre, 0}; }
  static Collider3D Ball(float radius, Vec3 centre = {}) { return {{}, centre, radius}; }

  // The point of the collider that is nearest to the given one, which is the given point itself if it is inside.
  Vec3 Nearest(Vec3 point) const;

  struct Entry {
    float distance;
    Vec3 normal;
  };
  // `direction` must have length 1. A ray that starts inside enters at distance 0, and has no normal.
  std::optional<Entry> EntryOf(Vec3 origin, Vec3 direction, float length) const;

  // In the world, including the scale of its object.
  Vec3 WorldSize() const;
  float WorldRadius() const;

  // The body that it belongs to: that of its object or, if there is none, of the nearest ancestor that has one.
  Body3D* Body() const { return Object().GetInParents<Body3D>(); }

  void OnEnable() override;
  void OnDisable() override;

  Vec3 size, centre;
  float radius;
  // Triggers report what enters and leaves them, and let everything through.
  bool isTrigger = false;

 private:
  friend class Simulation3D;
  Collider3D(Vec3 size, Vec3 centre, float radius) : size(size), centre(centre), radius(radius) {}

  // Set by the simulation, if there is one.
  Transient<std::shared_ptr<class Solid3D>> solid;
};

struct Contact3D {
  // The first collider, if the body has several.
  Collider3D& other;
  // The velocity of the other collider relative to the listener's own, before the physics step changed it.
  Vec3 relativeVelocity;
};

// The interface for components that want to know about the contacts of their object's colliders or body. All calls come
// right after the physics step, and may destroy, move and change anything. The solid colliders of a body count as one.
// Two colliders get one call when they meet, one in every step while they touch, and one when they part.
class ContactListener3D {
 public:
  virtual ~ContactListener3D() = default;
  virtual void OnCollisionEnter(const Contact3D&) {}
  virtual void OnCollisionStay(const Contact3D&) {}
  virtual void OnCollisionExit(const Contact3D&) {}
  // One of the two is a trigger. Neither needs a body.
  virtual void OnTriggerEnter([[maybe_unused]] Collider3D& other) {}
  virtual void OnTriggerStay([[maybe_unused]] Collider3D& other) {}
  virtual void OnTriggerExit([[maybe_unused]] Collider3D& other) {}
};

struct RayHit3D {
  Collider3D* collider;
  float distance;
  Vec3 point, normal;
};

namespace Physics3D {

inline Vec3 gravity{0, -9.81f, 0};

// All enabled colliders, in the order in which they were enabled.
const std::vector<Collider3D*>& Colliders();

// The nearest hit.
std::optional<RayHit3D> Raycast(Vec3 origin, Vec3 direction, float length, LayerMask layers = ALL_LAYERS);
std::vector<Collider3D*> OverlappingBall(Vec3 centre, float radius, LayerMask layers = ALL_LAYERS);

}  // namespace Physics3D
