#include "engine/draw/Sprite.h"

Rect Sprite::LocalBox() const {
  Vec2 extent = Size(), corner = extent * pivot;
  return {-corner.x, -corner.y, extent.x, extent.y};
}

void Sprite::Draw(Painter& painter) const { painter.Draw(picture, LocalBox(), color, flip); }
