#pragma once

#include "engine/core/Matrix.h"

// Converts points in the world to pixels from the top left of the target.
struct Projection {
  // `x` and `y` are the directions in the world that lead right and down on the target. Their length is the number of
  // pixels per world unit. `origin` is the pixel at which the world's origin lies.
  Vec3 x{1, 0, 0}, y{0, -1, 0};
  Vec2 origin;
  // The view direction.
  Vec3 forward{0, 0, 1};

  Vec2 Direction(Vec3 v) const { return {x.Dot(v), y.Dot(v)}; }
  Vec2 Point(Vec3 p) const { return Direction(p) + origin; }
};
