/*
 * Holds a transform as three scaled, rotated axes and an offset, so that nested places combine
 * into one product.
 */
#pragma once

#include "engine/base/Math.h"

// Position, rotation and scale in one.
struct Matrix {
  Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, position;

  constexpr bool operator==(const Matrix&) const = default;
  static constexpr Matrix From(Vec3 position, Quaternion rotation, Vec3 scale) {
    return {rotation * Vec3{scale.x, 0, 0}, rotation * Vec3{0, scale.y, 0}, rotation * Vec3{0, 0, scale.z}, position};
  }
  constexpr Vec3 Direction(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
  constexpr Vec3 Point(Vec3 p) const { return Direction(p) + position; }
  // Applies `o` first, and then this.
  constexpr Matrix operator*(const Matrix& o) const {
    // Axes are directions, so only the position of `o` gets this matrix's offset added.
    return {Direction(o.x), Direction(o.y), Direction(o.z), Point(o.position)};
  }
};
