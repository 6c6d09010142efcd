#pragma once

#include "engine/draw/Sprite.h"
#include "engine/draw/WorldText.h"

namespace Z048 {

// The colour of a tile with this number.
Color ColorOf(int value);

enum Order { BOARD_ORDER, CELLS, TILES, EFFECTS, CELEBRATED_TILE };

// A tile on the board.
class Block : public Component {
 public:
  Ref<Sprite> sprite;
  Ref<WorldText> text;
  // Sorts the tile as a whole, so that its number is never hidden under another tile.
  Ref<SortingGroup> layer;

  int Value() const { return value; }
  void Init(int newValue);

 private:
  int value = 0;
};

}  // namespace Z048
