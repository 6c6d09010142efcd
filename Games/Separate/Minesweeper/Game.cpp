#include "Games/Separate/Minesweeper/Game.h"

namespace Minesweeper {

GameInfo Describe() {
  return {.id = "Minesweeper",
          .picture = "mines",
          .section = GameSection::Puzzles,
          .title = {.english = "Mines",
                    .german = "Minen",
                    .french = "Mines",
                    .italian = "Mine",
                    .spanish = "Minas",
                    .portuguese = "Minas"},
          .description = {.english = "The numbers tell how many mines lie around. No guessing needed.",
                          .german = "Die Zahlen sagen, wie viele Minen ringsum liegen. Raten ist nie nötig.",
                          .french = "Les chiffres disent combien de mines les entourent. Jamais besoin de deviner.",
                          .italian = "I numeri dicono quante mine ci sono intorno. Non serve mai indovinare.",
                          .spanish = "Los números dicen cuántas minas hay alrededor. Nunca hace falta adivinar.",
                          .portuguese = "Os números dizem quantas minas há à volta. Nunca é preciso adivinhar."},
          .gameColor = Hex(0x92AFE1),
          .hasStreakAsScore = true,
          .hasStatistics = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Minesweeper
