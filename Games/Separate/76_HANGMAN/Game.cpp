#include "Games/Separate/76_HANGMAN/Game.h"

namespace Hangman {

GameInfo Describe() {
  return {.id = "76_HANGMAN",
          .picture = "hangman",
          .section = GameSection::Words,
          .title = {.english = "Hangman",
                    .german = "Galgenmännchen",
                    .french = "Le pendu",
                    .italian = "L'impiccato",
                    .spanish = "El ahorcado",
                    .portuguese = "Jogo da forca"},
          .description = {.english = "Guess the word letter by letter before Vello floats away.",
                          .german = "Errate das Wort Buchstabe für Buchstabe, bevor Vello davonfliegt.",
                          .french = "Devine le mot lettre par lettre avant que Vello s'envole.",
                          .italian = "Indovina la parola lettera per lettera prima che Vello voli via.",
                          .spanish = "Adivina la palabra letra a letra antes de que Vello salga volando.",
                          .portuguese = "Adivinha a palavra letra a letra antes de o Vello levantar voo."},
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
