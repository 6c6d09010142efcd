/*
 * Fills in the description of the game, with its texts, its colour and the functions that build
 * it.
 */
#include "Games/Separate/75_WORDFINDER/Game.h"

#include "Games/Separate/75_WORDFINDER/WordfinderTexts.h"

namespace Wordfinder {

GameInfo Describe() {
  // The id is also the folder in the names of the level files.
  return {.id = "75_WORDFINDER",
          .picture = "crossword",
          .section = GameSection::Words,
          .title = WordfinderTexts::TITLE,
          .description = WordfinderTexts::DESCRIPTION,
          .gameColor = Hex(0x56B6BB),
          .hasLanguage = true,
          .isLevelBased = true,
          .instantInit = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Wordfinder
