/*
 * Describes the chess game to the app: its id, picture, texts and colours. Build and BuildTutorial
 * are handed over without being called here.
 */
#include "Games/Separate/66_CHESS2/Game.h"

#include "Games/Separate/66_CHESS2/ChessTexts.h"

namespace Chess {

GameInfo Describe() {
  return {.id = "66_CHESS2",
          .picture = "chess",
          .section = GameSection::Board,
          .title = ChessTexts::TITLE,
          .description = ChessTexts::DESCRIPTION,
          .gameColor = Hex(0xA3AFF4),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Chess
