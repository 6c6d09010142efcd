#pragma once

#include "engine/base/Math.h"
#include "foundation/Difficulty.h"

namespace Minesweeper {

// What a difficulty plays like.
struct Settings {
  int width = 0, height = 0;
  int mineCount = 0;
  float tilemapScale = 1;
  Vec2 position{-2.42f, -3.14f};  // of the board's lower left corner

  int startNumHints = 1;
  // Wins between two gifts of a hint, at first and at most.
  int extraHintEveryInitial = 4, extraHintEveryMax = 5;
};

Settings GetSettings(Difficulty difficulty);

}  // namespace Minesweeper
