#include "Games/Separate/Minesweeper/Game.h"

#include "Games/Separate/Minesweeper/MinesweeperTexts.h"

namespace Minesweeper {

GameInfo Describe() {
  return {.id = "Minesweeper",
          .picture = "mines",
          .section = GameSection::Puzzles,
          .title = MinesweeperTexts::TITLE,
          .description = MinesweeperTexts::DESCRIPTION,
          .gameColor = Hex(0x92AFE1),
          .hasStreakAsScore = true,
          .hasStatistics = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Minesweeper
