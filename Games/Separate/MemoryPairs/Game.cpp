/*
 * Fills in the record that describes the game to the rest of the program, with its texts, look and
 * options. Build and BuildTutorial are only handed over here, not called.
 */
#include "Games/Separate/MemoryPairs/Game.h"

#include "Games/Separate/MemoryPairs/MemoryPairsTexts.h"

namespace Memory {

GameInfo Describe() {
  return {.id = "MemoryPairs",
          .picture = "memory-pairs",
          .section = GameSection::Cards,
          .title = MemoryPairsTexts::TITLE,
          .description = MemoryPairsTexts::DESCRIPTION,
          .gameColor = Hex(0xD696E0),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Memory
