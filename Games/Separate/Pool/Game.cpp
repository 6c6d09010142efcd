/*
 * Describes the game to the app: its texts, colour and options. Build and BuildTutorial are only
 * passed on as functions, so nothing is built here.
 */
#include "Games/Separate/Pool/Game.h"

#include "Games/Separate/Pool/PoolTexts.h"

namespace EightBall {

GameInfo Describe() {
  return {.id = "Pool",
          .picture = "pool",
          .section = GameSection::Arcade,
          .title = PoolTexts::TITLE,
          .description = PoolTexts::DESCRIPTION,
          .gameColor = Hex(0x63B27F),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace EightBall
