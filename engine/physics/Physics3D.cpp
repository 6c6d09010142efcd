/*
 * Keeps the list of enabled 3D colliders and does the geometry of balls and boxes for rays,
 * nearest points and ball overlaps. A radius above 0 makes a collider a ball; otherwise it is a
 * box. Sizes and positions are worked out from the object at each call, so there is nothing to
 * refresh after a move. The queries in Physics3D go through the whole list and leave the geometry
 * to EntryOf and Nearest.
 */
#include "engine/physics/Physics3D.h"

#include <array>

namespace {

// Never destroyed, as the world is not.
std::vector<Collider3D*>& EnabledColliders() {
  static auto* colliders = std::make_unique<std::vector<Collider3D*>>().release();
  return *colliders;
}

bool IsOn(const Collider3D& collider, LayerMask layers) { return layers >> (collider.Object().layer & 31) & 1; }

// A box in world coordinates: its axes, and half its size along each.
struct StandingBox {
  Vec3 centre;
  std::array<Vec3, 3> axes;
  std::array<float, 3> reach;
};

// The axes are only rotated, so they keep length 1 and a dot product with them is a distance in
// world units. The scale is in `reach` alone.
StandingBox Stand(const Collider3D& box) {
  const SceneObject& object = box.Object();
  Quaternion turn = object.Rotation();
  Vec3 half = box.WorldSize() / 2;
  return {object.ToWorld(box.centre),
          {turn * Vec3{1, 0, 0}, turn * Vec3{0, 1, 0}, turn * Vec3{0, 0, 1}},
          {half.x, half.y, half.z}};
}

}  // namespace

const std::vector<Collider3D*>& Physics3D::Colliders() { return EnabledColliders(); }

void Collider3D::OnEnable() { EnabledColliders().push_back(this); }

void Collider3D::OnDisable() {
  std::erase(EnabledColliders(), this);
  solid->reset();
}

Vec3 Collider3D::WorldSize() const {
  // A negative scale mirrors the object, but half sizes must not be negative, or the clamp in
  // Nearest would get its limits in the wrong order.
  Vec3 scaled = size * Object().Scale();
  return {std::abs(scaled.x), std::abs(scaled.y), std::abs(scaled.z)};
}

float Collider3D::WorldRadius() const {
  Vec3 scale = Object().Scale();
  // A ball stays a ball under uneven scale, and the largest factor wins: radius 0.5 at scale (1,
  // 2, 1) gives 1.
  return radius * std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

Vec3 Collider3D::Nearest(Vec3 point) const {
  if (radius > 0) {
    Vec3 middle = Object().ToWorld(centre), away = point - middle;
    float reach = WorldRadius();
    return away.Length() <= reach ? point : middle + away.Normalized() * reach;
  }
  StandingBox box = Stand(*this);
  Vec3 nearest = box.centre;
  for (int i = 0; i < 3; ++i) {
    // Each axis is limited on its own: a point 3 units along an axis with reach 1 ends up on the
    // side at 1, while one at 0.4 keeps its place.
    float along = (point - box.centre).Dot(box.axes[i]);
    nearest += box.axes[i] * std::clamp(along, -box.reach[i], box.reach[i]);
  }
  return nearest;
}

std::optional<Collider3D::Entry> Collider3D::EntryOf(Vec3 origin, Vec3 direction, float length) const {
  float enter = 0, leave = length;
  Vec3 normal;
  if (radius > 0) {
    Vec3 toMiddle = Object().ToWorld(centre) - origin;
    float reach = WorldRadius();
    float nearest = toMiddle.Dot(direction);
    // By Pythagoras, from the distance between the ray's line and the middle. For a ball of radius
    // 1 whose middle is 5 units straight ahead, this is 1, so the ray enters at 4 and leaves at 6.
    float halfChordSquared = reach * reach - (toMiddle.LengthSquared() - nearest * nearest);
    if (halfChordSquared < 0) return {};
    leave = std::min(leave, nearest + std::sqrt(halfChordSquared));
    // If the origin is inside, `first` isn't positive, and the entry stays at 0 without a normal.
    if (float first = nearest - std::sqrt(halfChordSquared); first > 0) {
      enter = first;
      normal = (direction * first - toMiddle) / reach;
    }
  } else {
    // The ray is inside the box while it is between all three pairs of opposite sides.
    StandingBox box = Stand(*this);
    for (int i = 0; i < 3; ++i) {
      float start = (origin - box.centre).Dot(box.axes[i]), speed = direction.Dot(box.axes[i]);
      // A ray parallel to these sides never crosses them, so it either misses or is unlimited by
      // this pair; dividing by its speed would be useless.
      if (std::abs(speed) < 1e-7f) {
        if (std::abs(start) > box.reach[i]) return {};
        continue;
      }
      // The side facing the ray is entered first. With start -5, speed 1 and reach 1, the ray
      // enters at 4 through the negative side and leaves at 6.
      float side = speed > 0 ? -1 : 1;
      float first = (side * box.reach[i] - start) / speed;
      if (first > enter) {
        enter = first;
        normal = box.axes[i] * side;
      }
      leave = std::min(leave, (-side * box.reach[i] - start) / speed);
    }
  }
  // This also rejects a collider behind the origin, whose `leave` is negative, and one that begins
  // beyond `length`.
  if (enter > leave) return {};
  return Entry{enter, normal};
}

std::optional<RayHit3D> Physics3D::Raycast(Vec3 origin, Vec3 direction, float length, LayerMask layers) {
  direction = direction.Normalized();
  std::optional<RayHit3D> nearest;
  for (Collider3D* collider : Colliders()) {
    if (!IsOn(*collider, layers)) continue;
    std::optional<Collider3D::Entry> entry = collider->EntryOf(origin, direction, length);
    // At equal distance, the collider that was enabled first is kept.
    if (!entry || (nearest && nearest->distance <= entry->distance)) continue;
    nearest = {collider, entry->distance, origin + direction * entry->distance, entry->normal};
  }
  return nearest;
}

std::vector<Collider3D*> Physics3D::OverlappingBall(Vec3 centre, float radius, LayerMask layers) {
  std::vector<Collider3D*> found;
  std::ranges::copy_if(Colliders(), std::back_inserter(found), [&](const Collider3D* collider) {
    // A collider that contains the centre has distance 0. One that is exactly `radius` away is not
    // found.
    return IsOn(*collider, layers) && (collider->Nearest(centre) - centre).Length() < radius;
  });
  return found;
}
