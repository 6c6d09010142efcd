#include "Games/Separate/Minesweeper/Settings.h"

#include "foundation/Enforce.h"

namespace Minesweeper {

Settings GetSettings(Difficulty difficulty) {
  constexpr Settings EASY{.width = 8, .height = 9, .mineCount = 8, .tilemapScale = 82};
  switch (difficulty) {
    case Difficulty::Easy:
      return EASY;
    case Difficulty::Medium:
      return {.width = 9, .height = 10, .mineCount = 14, .tilemapScale = 74};
    case Difficulty::Hard:
      return {.width = 9, .height = 10, .mineCount = 19, .tilemapScale = 74};
    case Difficulty::Online:
      return {.width = 10, .height = 15, .mineCount = 19, .tilemapScale = 49, .position = {-1.79f, -2.96f}};
  }
  Enforce::Fail("Unexpected difficulty: " + std::to_string(int(difficulty)));
  return EASY;
}

}  // namespace Minesweeper
