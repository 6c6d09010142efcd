#pragma once

#include "engine/base/Math.h"

// Vectors with some coordinates replaced, and the rotations for directions.
namespace VectorExtensions {

constexpr Vec2 WithX(Vec2 v, float x) { return {x, v.y}; }
constexpr Vec2 WithY(Vec2 v, float y) { return {v.x, y}; }
constexpr Vec3 WithX(Vec3 v, float x) { return {x, v.y, v.z}; }
constexpr Vec3 WithY(Vec3 v, float y) { return {v.x, y, v.z}; }
constexpr Vec3 WithZ(Vec3 v, float z) { return {v.x, v.y, z}; }
constexpr Vec3 WithXY(Vec3 v, float both) { return {both, both, v.z}; }
constexpr Vec3 WithXY(Vec3 v, float x, float y) { return {x, y, v.z}; }
constexpr Vec2Int WithSwappedXY(Vec2Int v) { return {v.y, v.x}; }

constexpr float RatioYOverX(const auto& v) { return v.y / v.x; }
constexpr float RatioXOverY(const auto& v) { return v.x / v.y; }

// Returns the rotation that makes an object point in a direction in the plane, if it points up at rest.
inline Quaternion GetRotation(Vec3 dir, float angleOff = -90) {
  return Quaternion::AroundZ(dir.XY().Angle() + angleOff);
}

// Interpolates from a to b, with a separate fraction for each axis.
constexpr Vec3 LerpXYZ(Vec3 a, Vec3 b, float x, float y, float z = 0.5f) {
  auto part = [](float from, float to, float t) { return Lerp(from, to, std::clamp(t, 0.f, 1.f)); };
  return {part(a.x, b.x, x), part(a.y, b.y, y), part(a.z, b.z, z)};
}

}  // namespace VectorExtensions
