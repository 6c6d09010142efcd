/*
 * Turns a picture's size and pivot into a box around the object's position, and has the painter
 * fill it.
 */
#include "engine/draw/Sprite.h"

Rect Sprite::LocalBox() const {
  Vec2 extent = Size(), corner = extent * pivot;
  return {-corner.x, -corner.y, extent.x, extent.y};
}

void Sprite::Draw(Painter& painter) const {
  // The slices are measured in canvas units.
  bool isSliced = picture.slices != Borders{};
  painter.Draw(isSliced ? picture.Scaled(1 / UNITS_PER_WORLD_UNIT) : picture, LocalBox(), color, flip);
}
