/*
 * Describes 2248 to the app in one record, which also hands over the functions that build its
 * scene and its tutorial.
 */
#include "Games/Separate/2248/Game.h"

#include "Games/Separate/2248/Z248Texts.h"

namespace Z248 {

GameInfo Describe() {
  return {.id = "2248",
          .picture = "2248",
          .section = GameSection::Puzzles,
          .title = InEveryLanguage("2248"),
          .description = Z248Texts::DESCRIPTION,
          .gameColor = Hex(0xD185B5),
          .hasSinglePlayerScoreWithHighScore = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Z248
