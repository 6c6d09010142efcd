#pragma once

#include <optional>
#include <vector>

#include "engine/core/World.h"
#include "engine/physics/Physics2D.h"

// A box or a ball in space that can be touched and asked for. Nothing simulates it.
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

  void OnEnable() override;
  void OnDisable() override;

  Vec3 size, centre;
  float radius;

 private:
  Collider3D(Vec3 size, Vec3 centre, float radius) : size(size), centre(centre), radius(radius) {}
};

struct RayHit3D {
  Collider3D* collider;
  float distance;
  Vec3 point, normal;
};

namespace Physics3D {

// The nearest hit.
std::optional<RayHit3D> Raycast(Vec3 origin, Vec3 direction, float length, LayerMask layers = ALL_LAYERS);
std::vector<Collider3D*> OverlappingBall(Vec3 centre, float radius, LayerMask layers = ALL_LAYERS);

}  // namespace Physics3D
