/*
 * Describes four in a row to the shell, with its texts, look and build functions; the playtests
 * open the game by this `id`, so both must match.
 */
#include "Games/Separate/FourInARow/Game.h"

#include "Games/Separate/FourInARow/FourInARowTexts.h"

namespace Connect4 {

GameInfo Describe() {
  return {.id = "FourInARow",
          .picture = "four-in-a-row",
          .section = GameSection::Board,
          .title = FourInARowTexts::TITLE,
          .description = FourInARowTexts::DESCRIPTION,
          .gameColor = Hex(0x6BB3F1),
          .ground = GroundKind::Turns,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Connect4
