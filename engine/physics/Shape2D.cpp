/*
 * Answers geometric questions about convex shapes, each made of corner points and one radius
 * around them. The edge visitor is the base of most answers: it yields the straight sides with
 * normals that point outward, which holds only while the points run counter-clockwise, so building
 * a polygon and transforming a shape both restore that order. Rounded corners are handled apart
 * from the edges, as distances to points.
 */
#include "engine/physics/Shape2D.h"

#include <algorithm>
#include <limits>

namespace {

float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

// Adds up twice the signed area of the triangles that fan out from the first corner. For (0, 0),
// (0, 1), (1, 0) that is -1, so the points are reversed. One or two points have no area and keep
// their order.
void TurnCounterClockwise(std::vector<Vec2>& points) {
  float area = 0;
  for (std::size_t i = 2; i < points.size(); ++i) area += Cross(points[i - 1] - points[0], points[i] - points[0]);
  if (area < 0) std::ranges::reverse(points);
}

Vec2 NearestOnSegment(Vec2 from, Vec2 to, Vec2 point) {
  Vec2 along = to - from;
  float length = along.LengthSquared();
  // A segment of length 0 would divide by zero, so its start is taken.
  float t = length > 0 ? std::clamp((point - from).Dot(along) / length, 0.f, 1.f) : 0;
  return from + along * t;
}

// How far beyond the end of `a` the start of `b` is in a direction; negative if it is before the end.
float Gap(const Shape2D& a, const Shape2D& b, Vec2 direction) {
  float endOfA = -std::numeric_limits<float>::max(), startOfB = std::numeric_limits<float>::max();
  for (Vec2 p : a.points) endOfA = std::max(endOfA, p.Dot(direction));
  for (Vec2 p : b.points) startOfB = std::min(startOfB, p.Dot(direction));
  // The radii are subtracted as they are, so the direction must have length 1.
  return startOfB - endOfA - a.radius - b.radius;
}

// Neighbours on a board share an edge, and must not overlap because of rounding errors.
constexpr float TOUCH_TOLERANCE = 1e-4f;

}  // namespace

// A capsule has two edges, one on each side.
template <class Visit>
void Shape2D::ForEachEdge(Visit visit) const {
  // A circle's single point yields no edge. With two points the index wraps round, which gives the
  // same line once in each direction.
  for (std::size_t i = 0; i < points.size() && points.size() > 1; ++i) {
    Vec2 from = points[i], to = points[(i + 1) % points.size()];
    Vec2 along = (to - from).Normalized();
    visit(Edge{from, to, {along.y, -along.x}});
  }
}

Shape2D Shape2D::Box(Vec2 size, Vec2 centre) {
  Rect box = Rect::Around(centre, size);
  return Polygon({box.Min(), {box.Max().x, box.y}, box.Max(), {box.x, box.Max().y}});
}

Shape2D Shape2D::Polygon(std::vector<Vec2> corners) {
  TurnCounterClockwise(corners);
  return {std::move(corners)};
}

Shape2D Shape2D::Transformed(const Matrix& by) const {
  Shape2D result = *this;
  for (Vec2& point : result.points) point = by.Point(point).XY();
  // A mirroring scale reverses the order of the corners, which would turn the normals inward.
  TurnCounterClockwise(result.points);
  if (radius > 0) result.radius *= std::max(by.x.XY().Length(), by.y.XY().Length());
  return result;
}

Rect Shape2D::Bounds() const {
  Vec2 min = points.front(), max = min;
  for (Vec2 p : points) {
    min = {std::min(min.x, p.x), std::min(min.y, p.y)};
    max = {std::max(max.x, p.x), std::max(max.y, p.y)};
  }
  return Rect::Between(min - Vec2{radius, radius}, max + Vec2{radius, radius});
}

// A convex polygon is narrowest across one of its edges, so it is enough to take, for each edge,
// the corner farthest behind it. A box of 3 by 0.2 gives 0.2.
float Shape2D::Thickness() const {
  if (points.size() < 3) return 2 * radius;
  float thinnest = std::numeric_limits<float>::max();
  ForEachEdge([&](const Edge& edge) {
    float width = 0;
    for (Vec2 p : points) width = std::max(width, (edge.from - p).Dot(edge.outward));
    thinnest = std::min(thinnest, width);
  });
  return thinnest + 2 * radius;
}

bool Shape2D::Contains(Vec2 point) const {
  if (points.size() == 1) return (point - points[0]).LengthSquared() <= radius * radius;
  // A capsule's two edges lie on one line, and points on that line far beyond its ends are behind
  // both. So the edge test counts only from three points on, and capsules rely on the distance.
  bool isInside = points.size() > 2, isNearEdge = false;
  ForEachEdge([&](const Edge& edge) {
    isInside &= (point - edge.from).Dot(edge.outward) <= 0;
    isNearEdge |= (point - NearestOnSegment(edge.from, edge.to, point)).LengthSquared() <= radius * radius;
  });
  return isInside || isNearEdge;
}

bool Shape2D::Overlaps(const Shape2D& other) const {
  // Two convex shapes are apart if and only if there is a gap perpendicular to an edge of one of them, or between two
  // corners.
  bool areApart = false;
  auto test = [&](const Shape2D& a, const Shape2D& b, Vec2 direction) {
    // Squares of size 1 at 0 and 1 have a gap of 0, which is above the negative tolerance and
    // counts as apart; at 0.99 the gap is -0.01, an overlap.
    areApart = areApart || (direction != Vec2{} && Gap(a, b, direction) > -TOUCH_TOLERANCE);
  };
  ForEachEdge([&](const Edge& edge) { test(*this, other, edge.outward); });
  other.ForEachEdge([&](const Edge& edge) { test(other, *this, edge.outward); });
  // Edges alone don't suffice here. A circle of radius 0.5 at (0.9, 0.9) overlaps a unit square by
  // 0.1 along both axes, yet along the diagonal there is a gap of 0.066.
  if (radius > 0 || other.radius > 0) {
    for (Vec2 mine : points) {
      for (Vec2 theirs : other.points) test(*this, other, (theirs - mine).Normalized());
    }
  }
  return !areApart;
}

std::optional<Shape2D::Entry> Shape2D::EntryOf(Vec2 origin, Vec2 direction, float length) const {
  std::optional<Entry> first;
  auto offer = [&](float distance, Vec2 normal) {
    if (distance >= 0 && distance <= length && (!first || distance < first->distance)) first = {distance, normal};
  };
  ForEachEdge([&](const Edge& edge) {
    float approach = -direction.Dot(edge.outward);
    // The ray runs along the edge or leaves through it, so this can't be an entry, and the
    // division below never meets 0.
    if (approach <= 0) return;
    Vec2 from = edge.from + edge.outward * radius, along = edge.to - edge.from;
    float distance = (origin - from).Dot(edge.outward) / approach;
    float place = (origin + direction * distance - from).Dot(along);
    // Both sides are scaled by the edge's length, which saves a division.
    if (place >= 0 && place <= along.LengthSquared()) offer(distance, edge.outward);
  });
  if (radius > 0) {
    for (Vec2 corner : points) {
      Vec2 toCorner = corner - origin;
      float nearest = toCorner.Dot(direction);
      // This is the square of half the chord that the ray cuts from the corner's circle; below 0
      // the ray misses it.
      float halfChord = radius * radius - (toCorner.LengthSquared() - nearest * nearest);
      if (halfChord < 0) continue;
      // The nearer of the two crossings. It is negative if the ray starts within the circle, and
      // is then refused by `offer`.
      float distance = nearest - std::sqrt(halfChord);
      offer(distance, (origin + direction * distance - corner) / radius);
    }
  }
  return first;
}
