/*
 * Describes the snake game to the app in one record, which also passes on the functions that build
 * the scene and the tutorial.
 */
#include "Games/Separate/Snake/Game.h"

#include "Games/Separate/Snake/SnakeTexts.h"

namespace Snake2 {

GameInfo Describe() {
  return {.id = "Snake",
          .picture = "snake",
          .section = GameSection::Arcade,
          .title = SnakeTexts::TITLE,
          .description = SnakeTexts::DESCRIPTION,
          .gameColor = Hex(0xC5DB60),
          .hasSinglePlayerScoreWithHighScore = true,
          .startingScore = 3,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Snake2
