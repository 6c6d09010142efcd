#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/TextBlock.h"

// A text in the world, in a box centred on its object. Sizes in the style are in canvas units, a hundred of which make
// a world unit, as for sprites.
class WorldText : public Drawable {
 public:
  explicit WorldText(std::string text = "", const TextStyle& style = {}) : block(std::move(text), style) {
    color = Hex(0x1F2A4A);
  }

  TextBlock block;
  // In world units. To fit into this box, the text is broken into lines and shrinks, both as far as its style allows.
  Vec2 size{10, 10};

  Rect LocalBox() const override { return Rect::Around({}, size); }
  void Draw(Painter& painter) const override;
};
