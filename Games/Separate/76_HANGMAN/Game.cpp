/*
 * Describes the game to the shell as a single value of texts, look and flags, and passes on Build
 * and BuildTutorial as functions to call later, without running them here.
 */
#include "Games/Separate/76_HANGMAN/Game.h"

#include "Games/Separate/76_HANGMAN/HangmanTexts.h"

namespace Hangman {

GameInfo Describe() {
  return {.id = "76_HANGMAN",
          .picture = "hangman",
          .section = GameSection::Words,
          .title = HangmanTexts::TITLE,
          .description = HangmanTexts::DESCRIPTION,
          .gameColor = Hex(0x9EBB62),
          .hasLanguage = true,
          .hasStreakAsScore = true,
          .hasStatistics = true,
          .closeNeedsConfirmation = true,
          .instantInit = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Hangman
