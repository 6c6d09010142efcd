#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/TextBlock.h"

// A text in the world, in a box around its object. Sizes of the style are canvas units, of which a hundred make a unit
// of the world, as for sprites.
class WorldText : public Drawable {
 public:
  explicit WorldText(std::string text = "", const TextStyle& style = {}) : block(std::move(text), style) {
    color = Hex(0x1F2A4A);
  }

  TextBlock block;
  // In units of the world. Lines break and texts shrink to fit into it.
  Vec2 size{10, 10};

  Rect LocalBox() const override { return Rect::Around({}, size); }
  void Draw(Painter& painter) const override;
};
