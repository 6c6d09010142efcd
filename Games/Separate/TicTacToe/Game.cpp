/*
 * Describes tic-tac-toe as a GameInfo with its texts, colour and options, and passes on Build and
 * BuildTutorial as functions that create the match and its tutorial.
 */
#include "Games/Separate/TicTacToe/Game.h"

#include "Games/Separate/TicTacToe/TicTacToeTexts.h"

namespace Tris {

GameInfo Describe() {
  return {.id = "TicTacToe",
          .picture = "tic-tac-toe",
          .section = GameSection::Board,
          .title = TicTacToeTexts::TITLE,
          .description = TicTacToeTexts::DESCRIPTION,
          .gameColor = Hex(0x91E1C3),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Tris
