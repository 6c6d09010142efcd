#pragma once

#include "engine/base/Math.h"
#include "foundation/Difficulty.h"

namespace Minesweeper {

// The values that depend on the difficulty.
struct Settings {
  int width = 0, height = 0;
  int mineCount = 0;
  float tilemapScale = 1;
  Vec2 position{-2.42f, -3.14f};  // of the board's lower left corner

  int startNumHints = 1;
  // The number of wins for a free hint, at first and at most.
  int extraHintEveryInitial = 4, extraHintEveryMax = 5;
};

Settings GetSettings(Difficulty difficulty);

}  // namespace Minesweeper
