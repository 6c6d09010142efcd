/*
 * Supplies this game's entry: its texts and score mode, and the functions that build the game and
 * its tutorial.
 */
#include "Games/Separate/2048/Game.h"

#include "Games/Separate/2048/Z048Texts.h"

namespace Z048 {

// The colour equals ColorOf(2048).
GameInfo Describe() {
  return {.id = "2048",
          .picture = "2048",
          .section = GameSection::Puzzles,
          .title = InEveryLanguage("2048"),
          .description = Z048Texts::DESCRIPTION,
          .gameColor = Hex(0xFBC044),
          .hasSinglePlayerScoreWithHighScore = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Z048
