#pragma once

#include "engine/draw/Sprite.h"
#include "engine/draw/WorldText.h"

namespace Z048 {

// Of a tile with that number.
Color ColorOf(int value);

// A tile on the board.
class Block : public Component {
 public:
  Ref<Sprite> sprite;
  Ref<WorldText> text;

  int Value() const { return value; }
  void Init(int newValue);

 private:
  int value = 0;
};

}  // namespace Z048
