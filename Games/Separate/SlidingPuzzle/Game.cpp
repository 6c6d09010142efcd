/*
 * Describes the sliding puzzle to the app: texts, colour, the caption for the counted moves, a
 * confirmation before closing, and the functions that build the game and its tutorial.
 */
#include "Games/Separate/SlidingPuzzle/Game.h"

#include "Games/Separate/SlidingPuzzle/SlidingPuzzleTexts.h"

namespace SlidingPuzzle {

GameInfo Describe() {
  return {.id = "SlidingPuzzle",
          .picture = "sliding-puzzle",
          .section = GameSection::Puzzles,
          .title = SlidingPuzzleTexts::TITLE,
          .description = SlidingPuzzleTexts::DESCRIPTION,
          .gameColor = Hex(0xDCBE73),
          .countCaption = SlidingPuzzleTexts::MOVES,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace SlidingPuzzle
