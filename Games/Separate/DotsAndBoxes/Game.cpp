/*
 * Describes the game for the menu with its texts, picture, section and options, and hands over
 * Build and BuildTutorial as functions, so that the description itself creates no scene.
 */
#include "Games/Separate/DotsAndBoxes/Game.h"

#include "Games/Separate/DotsAndBoxes/DotsAndBoxesTexts.h"

namespace DotsBoxes {

GameInfo Describe() {
  return {.id = "DotsAndBoxes",
          .picture = "dots-and-boxes",
          .section = GameSection::Board,
          .title = DotsAndBoxesTexts::TITLE,
          .description = DotsAndBoxesTexts::DESCRIPTION,
          .gameColor = Hex(0xFAAFBF),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace DotsBoxes
