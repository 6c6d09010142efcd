/*
 * Fills in the record by which the rest of the program knows the game: how it is presented, that
 * it is played in turns, and which functions build its scene and tutorial.
 */
#include "Games/Separate/Mancala/Game.h"

#include "Games/Separate/Mancala/MancalaTexts.h"

namespace Mancala {

GameInfo Describe() {
  return {.id = "Mancala",
          .picture = "mancala",
          .section = GameSection::Board,
          .title = InEveryLanguage("Mancala"),
          .description = MancalaTexts::DESCRIPTION,
          .gameColor = Hex(0xDF885F),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Mancala
