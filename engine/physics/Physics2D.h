#pragma once

#include <bitset>
#include <cstdint>
#include <limits>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/World.h"
#include "engine/physics/Body2D.h"
#include "engine/physics/Collider2D.h"

// A set of layers, one bit for each.
using LayerMask = std::uint32_t;
constexpr LayerMask ALL_LAYERS = ~LayerMask{0};
constexpr int LAYER_COUNT = 32;

struct Contact2D {
  Collider2D& other;
  Vec2 point, normal;
  // The relative velocity of the two colliders when they met, before the collision changed it.
  Vec2 relativeVelocity;
};

// The interface for components that want to know about the contacts of their object's colliders or body. All calls come
// right after the physics step, and may destroy, move and change anything.
class ContactListener2D {
 public:
  virtual ~ContactListener2D() = default;
  virtual void OnCollisionEnter(const Contact2D&) {}
  virtual void OnCollisionExit([[maybe_unused]] Collider2D& other) {}
  // One of the two is a trigger. Neither needs a body.
  virtual void OnTriggerEnter([[maybe_unused]] Collider2D& other) {}
  virtual void OnTriggerExit([[maybe_unused]] Collider2D& other) {}
};

// Selects the colliders for a query.
struct ColliderFilter {
  LayerMask layers = ALL_LAYERS;
  bool triggers = true;
};

struct RayHit2D {
  Collider2D* collider;
  float distance;
  Vec2 point;
  // Zero if the ray starts inside.
  Vec2 normal;
};

// All 2D colliders, and the simulation that moves their bodies. Queries use the current positions, even between two
// steps.
class Physics2D final : public FrameSystem {
 public:
  static Physics2D& Get();

  Vec2 gravity{0, -9.81f};

  // By default, all layers collide.
  void SetLayersCollide(int a, int b, bool collide);
  bool DoLayersCollide(int a, int b) const { return !separated[a & 31][b & 31]; }

  // The colliders that contain the point: the nearest to the viewer (lowest z) first, and at the same distance the one
  // that was enabled first.
  std::vector<Collider2D*> At(Vec2 point, ColliderFilter filter = {}) const;
  Collider2D* FirstAt(Vec2 point, ColliderFilter filter = {}) const;
  // The colliders that overlap the given one, even if their layers don't collide.
  std::vector<Collider2D*> Overlapping(const Collider2D& collider, ColliderFilter filter = {}) const;
  // Sorted by distance. A collider in which the ray starts is hit at distance 0; a direction of zero only finds those.
  std::vector<RayHit2D> RaycastAll(Vec2 origin, Vec2 direction, float length = std::numeric_limits<float>::infinity(),
                                   ColliderFilter filter = {}) const;
  std::optional<RayHit2D> Raycast(Vec2 origin, Vec2 direction, float length = std::numeric_limits<float>::infinity(),
                                  ColliderFilter filter = {}) const;

  void StepPhysics() override;
  // Between these calls, bodies are at their interpolated positions for the current time, not at those of the last
  // step.
  void BeforeDraw() override;
  void AfterDraw() override;

 private:
  friend class Collider2D;
  friend class Body2D;
  friend class Simulation2D;

  Physics2D();
  void Add(Collider2D& collider) { colliders.push_back(&collider); }
  void Remove(Collider2D& collider);
  void Add(Body2D& body) { bodies.push_back(&body); }
  void Remove(Body2D& body);
  void FindTriggered();
  void Deliver();

  std::vector<Collider2D*> colliders;
  std::vector<Body2D*> bodies;
  std::bitset<LAYER_COUNT> separated[LAYER_COUNT];

  // Two colliders that met or parted, which is reported after the step.
  struct Meeting {
    enum class Kind { CollisionEnter, CollisionExit, TriggerEnter, TriggerExit } kind;
    Ref<Collider2D> first, second;
    Vec2 point, normal, relativeVelocity;
  };
  struct Triggered {
    Ref<Collider2D> trigger, other;
    bool operator==(const Triggered&) const = default;
  };
  static void Tell(Collider2D& collider, Collider2D& other, const Meeting& meeting);

  std::vector<Meeting> meetings;
  std::vector<Triggered> triggered;
  std::unique_ptr<class Simulation2D> simulation;
};
