#pragma once

#include "engine/draw/Sprite.h"
#include "engine/draw/WorldText.h"

namespace Z048 {

// Of a tile with that number.
Color ColorOf(int value);

enum Order { BOARD_ORDER, CELLS, TILES, EFFECTS, CELEBRATED_TILE };

// A tile on the board.
class Block : public Component {
 public:
  Ref<Sprite> sprite;
  Ref<WorldText> text;
  // Its number never lies under another tile.
  Ref<SortingGroup> layer;

  int Value() const { return value; }
  void Init(int newValue);

 private:
  int value = 0;
};

}  // namespace Z048
