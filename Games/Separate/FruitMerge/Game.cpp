/*
 * Fills the record through which the shell reaches this game: its texts, picture and colour, and
 * the functions that build its scene and its tutorial.
 */
#include "Games/Separate/FruitMerge/Game.h"

#include "Games/Separate/FruitMerge/FruitMergeTexts.h"

namespace Watermelon {

GameInfo Describe() {
  return {.id = "FruitMerge",
          .picture = "fruit-merge",
          .section = GameSection::Arcade,
          .title = FruitMergeTexts::TITLE,
          .description = FruitMergeTexts::DESCRIPTION,
          .gameColor = Hex(0xF281AC),
          .hasSinglePlayerScoreWithHighScore = true,
          .newBestY = 128,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Watermelon
