#pragma once

#include <optional>
#include <vector>

#include "engine/core/World.h"
#include "engine/physics/Body3D.h"
#include "engine/physics/Physics2D.h"

// A box or a ball in space that can be touched and asked for. Beside a RigidBody3D it is also solid.
class Collider3D : public Component {
 public:
  static Collider3D Box(Vec3 size, Vec3 centre = {}) { return {size, centre, 0}; }
  static Collider3D Ball(float radius, Vec3 centre = {}) { return {{}, centre, radius}; }

  // The point of the collider that lies nearest to the given one, which is the point itself when it is inside.
  Vec3 Nearest(Vec3 point) const;

  struct Entry {
    float distance;
    Vec3 normal;
  };
  // `direction` has length 1. A ray that begins inside enters at distance 0 and has no normal.
  std::optional<Entry> EntryOf(Vec3 origin, Vec3 direction, float length) const;

  // As it is in the world, with the scale of its object.
  Vec3 WorldSize() const;
  float WorldRadius() const;

  // The body it is a part of: its object's own, or that of the nearest ancestor that has one.
  Body3D* Body() const { return Object().GetInParents<Body3D>(); }

  void OnEnable() override;
  void OnDisable() override;

  Vec3 size, centre;
  float radius;
  // Reports what enters and leaves it, and lets everything through.
  bool isTrigger = false;

 private:
  friend class Simulation3D;
  Collider3D(Vec3 size, Vec3 centre, float radius) : size(size), centre(centre), radius(radius) {}

  // Kept by the simulation, where there is one.
  Transient<std::shared_ptr<class Solid3D>> solid;
};

struct Contact3D {
  // Of a body with several colliders, the first.
  Collider3D& other;
  // How fast the other one moved, seen from here, before the physics step changed that.
  Vec3 relativeVelocity;
};

// What a component implements to hear about the colliders of its object, or of the body on its object. All calls come
// right after the physics step; code may destroy, move and change whatever it likes in them. Two that touch are told
// once that they met, then in every step that they stay, and once that they parted.
class ContactListener3D {
 public:
  virtual ~ContactListener3D() = default;
  virtual void OnCollisionEnter(const Contact3D&) {}
  virtual void OnCollisionStay(const Contact3D&) {}
  virtual void OnCollisionExit(const Contact3D&) {}
  // One of the two is a trigger. Neither has to be a body.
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

// All that are enabled, in that order.
const std::vector<Collider3D*>& Colliders();

// The nearest hit.
std::optional<RayHit3D> Raycast(Vec3 origin, Vec3 direction, float length, LayerMask layers = ALL_LAYERS);
std::vector<Collider3D*> OverlappingBall(Vec3 centre, float radius, LayerMask layers = ALL_LAYERS);

}  // namespace Physics3D
