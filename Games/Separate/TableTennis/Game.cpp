/*
 * Describes the game in one GameInfo value with its texts, look and flags; Build and BuildTutorial
 * are handed over uncalled, so describing the game doesn't build a scene.
 */
#include "Games/Separate/TableTennis/Game.h"

#include "Games/Separate/TableTennis/TableTennisTexts.h"

namespace PingPong {

GameInfo Describe() {
  return {.id = "TableTennis",
          .picture = "table-tennis",
          .section = GameSection::Arcade,
          .title = TableTennisTexts::TITLE,
          .description = TableTennisTexts::DESCRIPTION,
          .gameColor = Hex(0xF8C384),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace PingPong
