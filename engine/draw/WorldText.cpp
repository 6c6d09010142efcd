/*
 * Draws the text block in canvas units: the axes shrink a hundredfold while the box grows from 10
 * to 1000.
 */
#include "engine/draw/WorldText.h"

#include "engine/core/SceneObject.h"
#include "engine/draw/Sprite.h"

void WorldText::Draw(Painter& painter) const {
  constexpr float UNIT = 1 / Sprite::UNITS_PER_WORLD_UNIT;
  Matrix place = Object().WorldMatrix();
  place.x = place.x * UNIT;
  place.y = place.y * UNIT;
  painter.SetPlace(place);
  block.Draw(painter, Rect::Around({}, size / UNIT), color);
}
