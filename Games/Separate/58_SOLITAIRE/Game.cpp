/*
 * Describes the solitaire game by its id, texts, look and score settings, and passes on the
 * functions that build its scene and its tutorial without calling them itself.
 */
#include "Games/Separate/58_SOLITAIRE/Game.h"

#include "Games/Separate/58_SOLITAIRE/SolitaireTexts.h"

namespace Solitaire {

GameInfo Describe() {
  return {.id = "58_SOLITAIRE",
          .picture = "klondike",
          .section = GameSection::Cards,
          .title = SolitaireTexts::TITLE,
          .description = SolitaireTexts::DESCRIPTION,
          .gameColor = Hex(0x7ECB76),
          .ground = GroundKind::CardTable,
          .hasSinglePlayerScoreWithHighScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Solitaire
