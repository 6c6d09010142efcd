/*
 * Picks the board's size, mines and place for a difficulty; Online is handled separately because
 * ForDifficulty is given just three choices, and fields not named here keep the defaults of
 * Settings.
 */
#include "Games/Separate/Minesweeper/Settings.h"

#include "foundation/ForDifficulty.h"

namespace Minesweeper {

Settings GetSettings(Difficulty difficulty) {
  constexpr Settings EASY{.width = 8, .height = 9, .mineCount = 8, .tilemapScale = 82},
      MEDIUM{.width = 9, .height = 10, .mineCount = 14, .tilemapScale = 74},
      HARD{.width = 9, .height = 10, .mineCount = 19, .tilemapScale = 74},
      ONLINE{.width = 10, .height = 15, .mineCount = 19, .tilemapScale = 49, .position = {-1.79f, -3.14f}};
  return difficulty == Difficulty::Online ? ONLINE : ForDifficulty(difficulty, EASY, MEDIUM, HARD);
}

}  // namespace Minesweeper
