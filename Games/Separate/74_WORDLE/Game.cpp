#include "Games/Separate/74_WORDLE/Game.h"

namespace Wordle {

GameInfo Describe() {
  return {.id = "74_WORDLE",
          .picture = "word-guess",
          .section = GameSection::Words,
          .title = {.english = "Word Guess",
                    .german = "Wörter raten",
                    .french = "Mot caché",
                    .italian = "Parola nascosta",
                    .spanish = "Adivina la palabra",
                    .portuguese = "Adivinha a palavra"},
          .description = {.english = "Five letters, six tries. The colours tell how close you are.",
                          .german = "Fünf Buchstaben, sechs Versuche. Die Farben zeigen, wie nah du bist.",
                          .french = "Cinq lettres, six essais. Les couleurs disent si tu approches.",
                          .italian = "Cinque lettere, sei tentativi. I colori dicono quanto sei vicino.",
                          .spanish = "Cinco letras, seis intentos. Los colores dicen si estás cerca.",
                          .portuguese = "Cinco letras, seis tentativas. As cores dizem se estás perto."},
          .gameColor = Hex(0xF3DB65),
          .hasLanguage = true,
          .hasStreakAsScore = true,
          .hasStatistics = true,
          .instantInit = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Wordle
