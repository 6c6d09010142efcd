/*
 * Builds the record by which the rest of the program knows this game: its texts and colour, the
 * features it has, and the functions that build its scene and its tutorial.
 */
#include "Games/Separate/74_WORDLE/Game.h"

#include "Games/Separate/74_WORDLE/WordleTexts.h"

namespace Wordle {

GameInfo Describe() {
  return {.id = "74_WORDLE",
          .picture = "word-guess",
          .section = GameSection::Words,
          .title = WordleTexts::TITLE,
          .description = WordleTexts::DESCRIPTION,
          .gameColor = Hex(0xF3DB65),
          .hasLanguage = true,
          .newBestY = 128,
          .hasStreakAsScore = true,
          .hasStatistics = true,
          .instantInit = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Wordle
