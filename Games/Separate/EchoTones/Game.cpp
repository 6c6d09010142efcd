/*
 * Describes the game to the shell. The scene and the tutorial are passed as functions, so nothing
 * is built here.
 */
#include "Games/Separate/EchoTones/Game.h"

#include "Games/Separate/EchoTones/EchoTonesTexts.h"

namespace EchoTones {

GameInfo Describe() {
  // The tests start the game by this id.
  return {.id = "MemorySequence",
          .picture = "memory-sequence",
          .section = GameSection::Arcade,
          .title = EchoTonesTexts::TITLE,
          .description = EchoTonesTexts::DESCRIPTION,
          .gameColor = Hex(0xF77363),
          .hasSinglePlayerScoreWithHighScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace EchoTones
