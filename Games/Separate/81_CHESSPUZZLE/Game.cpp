/*
 * Supplies the data by which the game is listed: its id, picture, section, texts and colour, with
 * the functions that build the game and its tutorial.
 */
#include "Games/Separate/81_CHESSPUZZLE/Game.h"

#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesTexts.h"

namespace ChessPuzzles {

GameInfo Describe() {
  return {.id = "81_CHESSPUZZLE",
          .picture = "chess-puzzles",
          .section = GameSection::Board,
          .title = ChessPuzzlesTexts::TITLE,
          .description = ChessPuzzlesTexts::DESCRIPTION,
          .gameColor = Hex(0xA691E8),
          .isLevelBased = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace ChessPuzzles
