/*
 * Bounds a drawable in the world by transforming all four corners of its box, as rotation can make
 * any outermost.
 */
#include "engine/draw/Drawable.h"

#include "engine/core/SceneObject.h"

Bounds Drawable::WorldBounds() const {
  Rect box = LocalBox();
  const Matrix& place = Object().WorldMatrix();
  Vec3 corner = place.Point(box.Min());
  Bounds bounds{corner, corner};
  for (Vec2 other : {Vec2{box.x + box.width, box.y}, box.Max(), Vec2{box.x, box.y + box.height}}) {
    bounds.Include(place.Point(other));
  }
  return bounds;
}
