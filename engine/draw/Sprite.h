#pragma once

#include "engine/draw/Drawable.h"

// A picture in the world, at the position of its object.
class Sprite : public Drawable {
 public:
  // How many canvas units of a picture make one world unit.
  static constexpr float UNITS_PER_WORLD_UNIT = 100;

  Sprite() = default;
  explicit Sprite(const Picture& picture, Color newColor = {}) : picture(picture) { color = newColor; }

  Picture picture;
  Flip flip;
  // In world units; 0 uses the picture's own size.
  Vec2 size;
  // The point of the picture that is at the object's position: 0,0 is its lower left, 1,1 its upper right.
  Vec2 pivot{0.5f, 0.5f};

  Vec2 Size() const { return size == Vec2{} ? picture.size / UNITS_PER_WORLD_UNIT : size; }
  Rect LocalBox() const override;
  void Draw(Painter& painter) const override;
};
