/*
 * Describes checkers to the rest of the app, joining its texts and settings with the functions
 * that build its scene and tutorial. Tests open the scene by the same id.
 */
#include "Games/Separate/Checkers/Game.h"

#include "Games/Separate/Checkers/CheckersTexts.h"

namespace Dama {

GameInfo Describe() {
  return {.id = "Checkers",
          .picture = "checkers",
          .section = GameSection::Board,
          .title = CheckersTexts::TITLE,
          .description = CheckersTexts::DESCRIPTION,
          .gameColor = Hex(0xFB9E50),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Dama
