/*
 * Fills one record with the game's texts, colour and options, and with the functions that build
 * its scene and its tutorial. Those two are only stored here and not called, so asking for the
 * description builds nothing.
 */
#include "Games/Separate/Minesweeper/Game.h"

#include "Games/Separate/Minesweeper/MinesweeperTexts.h"
#include "shell/match/MatchTexts.h"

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
          .restartTitle = MatchTexts::START_NEW_GAME,
          .restartDescriptionWhenWillEndStreak = MatchTexts::STREAK_ENDS_UNLESS_FINISHED,
          .resumeTitle = MatchTexts::CONTINUE_GAME,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Minesweeper
