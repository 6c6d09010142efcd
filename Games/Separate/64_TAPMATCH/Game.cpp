/*
 * Describes the game as one plain value: its id, the texts, picture and colour it is listed with,
 * and the functions Build and BuildTutorial, which are handed over and not called here.
 */
#include "Games/Separate/64_TAPMATCH/Game.h"

#include "Games/Separate/64_TAPMATCH/TapMatchTexts.h"
#include "Games/Separate/64_TAPMATCH/TapMatchUser.h"

namespace TapMatch {

GameInfo Describe() {
  return {.id = TapMatchUser::GAME_ID,
          .picture = "tile-match",
          .section = GameSection::Puzzles,
          .title = TapMatchTexts::TITLE,
          .description = TapMatchTexts::DESCRIPTION,
          .gameColor = Hex(0x4FC6A8),
          .countCaption = TapMatchTexts::TILES,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace TapMatch
