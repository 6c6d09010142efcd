/*
 * Keeps a copy of a collider's shapes in world coordinates, from which bounds, point and overlap
 * tests are answered. CurrentForm rebuilds it on demand when the object's matrix or the shapes
 * have changed, so a moving object costs nothing here until somebody asks. A later query may
 * overwrite what WorldShapes returned.
 */
#include "engine/physics/Collider2D.h"

#include "engine/physics/Physics2D.h"

void Collider2D::SetShapes(std::vector<Shape2D> newShapes) {
  shapes = std::move(newShapes);
  ++shapesVersion;
}

const Collider2D::WorldForm& Collider2D::CurrentForm() const {
  const Matrix& place = Object().WorldMatrix();
  // The form starts at version -1 and the shapes at 0, so the first query builds it whatever the
  // matrix is.
  if (form.version == shapesVersion && form.place == place) return form;
  form.place = place;
  form.version = shapesVersion;
  form.shapes.clear();
  for (const Shape2D& shape : shapes) {
    Shape2D inWorld = shape.Transformed(place);
    if (inWorld.Thickness() >= THINNEST_SHAPE) form.shapes.push_back(std::move(inWorld));
  }
  // Without shapes, the access to the first one below would be out of range.
  if (form.shapes.empty()) {
    form.bounds = Rect::Around(place.position.XY(), {});
    return form;
  }
  Vec2 min = form.shapes[0].Bounds().Min(), max = form.shapes[0].Bounds().Max();
  for (const Shape2D& shape : form.shapes) {
    Rect box = shape.Bounds();
    min = {std::min(min.x, box.x), std::min(min.y, box.y)};
    max = {std::max(max.x, box.Max().x), std::max(max.y, box.Max().y)};
  }
  form.bounds = Rect::Between(min, max);
  return form;
}

const std::vector<Shape2D>& Collider2D::WorldShapes() const { return CurrentForm().shapes; }

Rect Collider2D::Bounds() const { return CurrentForm().bounds; }

bool Collider2D::Contains(Vec2 point) const {
  return std::ranges::any_of(WorldShapes(), [&](const Shape2D& shape) { return shape.Contains(point); });
}

bool Collider2D::Overlaps(const Collider2D& other) const {
  // Comparing the boxes first spares distant colliders the test of every shape against every
  // other.
  if (!Bounds().Overlaps(other.Bounds())) return false;
  return std::ranges::any_of(WorldShapes(), [&](const Shape2D& mine) {
    return std::ranges::any_of(other.WorldShapes(), [&](const Shape2D& theirs) { return mine.Overlaps(theirs); });
  });
}

void Collider2D::OnEnable() { Physics2D::Get().Add(*this); }
void Collider2D::OnDisable() { Physics2D::Get().Remove(*this); }
