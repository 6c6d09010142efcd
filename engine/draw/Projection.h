#pragma once

#include "engine/core/Matrix.h"

// Where points of the world lie on what is drawn to: in pixels from the top left.
struct Projection {
  // What a step along x and y on the picture is in the world, and where the world's origin lies.
  Vec3 x{1, 0, 0}, y{0, -1, 0};
  Vec2 origin;
  // Away from the eye.
  Vec3 forward{0, 0, 1};

  Vec2 Direction(Vec3 v) const { return {x.Dot(v), y.Dot(v)}; }
  Vec2 Point(Vec3 p) const { return Direction(p) + origin; }
};
