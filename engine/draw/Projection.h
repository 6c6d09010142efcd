#pragma once

#include "engine/core/Matrix.h"

// Converts points in the world to pixels from the top left of the target.
struct Projection {
  // The directions of x and y on the target in the world, whose length is the number of pixels per world unit, and the
  // position of the world's origin on the target.
  Vec3 x{1, 0, 0}, y{0, -1, 0};
  Vec2 origin;
  // The view direction.
  Vec3 forward{0, 0, 1};

  Vec2 Direction(Vec3 v) const { return {x.Dot(v), y.Dot(v)}; }
  Vec2 Point(Vec3 p) const { return Direction(p) + origin; }
};
