/*
 * Describes Sudoku to the shell, with its texts, colour and options, and passes Build and
 * BuildTutorial as functions for the shell to call.
 */
#include "Games/Separate/Sudoku/Game.h"

#include "Games/Separate/Sudoku/SudokuTexts.h"

namespace Sudoku {

GameInfo Describe() {
  return {.id = "Sudoku",
          .picture = "sudoku",
          .section = GameSection::Puzzles,
          .title = InEveryLanguage("Sudoku"),
          .description = SudokuTexts::DESCRIPTION,
          .gameColor = Hex(0x91D1F3),
          .newBestY = 128,
          .hasStreakAsScore = true,
          .hasStatistics = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Sudoku
