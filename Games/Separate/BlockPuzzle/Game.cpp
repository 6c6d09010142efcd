/*
 * Describes the game to the frame: its texts, its section and its high score, along with the
 * functions that build its scene and its tutorial on demand.
 */
#include "Games/Separate/BlockPuzzle/Game.h"

#include "Games/Separate/BlockPuzzle/BlockPuzzleTexts.h"

namespace BlockPuzzle {

GameInfo Describe() {
  return {.id = "BlockPuzzle",
          .picture = "block-puzzle",
          .section = GameSection::Puzzles,
          .title = BlockPuzzleTexts::TITLE,
          .description = BlockPuzzleTexts::DESCRIPTION,
          .gameColor = Hex(0xD2B6F0),
          .hasSinglePlayerScoreWithHighScore = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace BlockPuzzle
