#pragma once

#include <optional>
#include <vector>

#include "engine/core/Matrix.h"

// A convex outline whose corners may be rounded: one point with a radius is a circle, two are a capsule.
struct Shape2D {
  std::vector<Vec2> points;  // counter-clockwise
  float radius = 0;

  static Shape2D Circle(float radius, Vec2 centre = {}) { return {{centre}, radius}; }
  static Shape2D Capsule(Vec2 from, Vec2 to, float radius) { return {{from, to}, radius}; }
  static Shape2D Box(Vec2 size, Vec2 centre = {});
  // The corners of a convex polygon, clockwise or counter-clockwise.
  static Shape2D Polygon(std::vector<Vec2> corners);

  // Round corners stay round: if the scales of the axes differ, the larger one applies to the radius.
  Shape2D Transformed(const Matrix& by) const;

  // The smallest box around it.
  Rect Bounds() const;
  // The smallest width in any direction; 0 if it has been squeezed flat.
  float Thickness() const;

  // Points on the edge are inside.
  bool Contains(Vec2 point) const;
  // Shapes that merely touch don't overlap.
  bool Overlaps(const Shape2D& other) const;

  struct Entry {
    float distance;
    Vec2 normal;
  };
  // Where a ray from outside first meets the shape. `direction` must have length 1.
  std::optional<Entry> EntryOf(Vec2 origin, Vec2 direction, float length) const;

 private:
  struct Edge {
    Vec2 from, to, outward;
  };
  template <class Visit>
  void ForEachEdge(Visit visit) const;
};
