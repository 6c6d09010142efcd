/*
 * Describes the puzzle to the app as one record: its identifier, list entry and texts, and the
 * functions that build the game and its tutorial.
 */
#include "Games/Separate/92_FLOW/Game.h"

#include "Games/Separate/92_FLOW/FlowTexts.h"

namespace Flow {

GameInfo Describe() {
  return {.id = "92_FLOW",
          .picture = "line-puzzle",
          .section = GameSection::Puzzles,
          .title = FlowTexts::TITLE,
          .description = FlowTexts::DESCRIPTION,
          .gameColor = Hex(0xFC9981),
          .isLevelBased = true,
          .instantInit = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Flow
