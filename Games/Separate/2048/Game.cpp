#include "Games/Separate/2048/Game.h"

namespace Z048 {

GameInfo Describe() {
  return {.id = "2048",
          .picture = "2048",
          .section = GameSection::Puzzles,
          .title = InEveryLanguage("2048"),
          .description = {.english = "Slide the tiles together. Equal numbers become one, twice as large.",
                          .german = "Schiebe die Kacheln zusammen. Gleiche Zahlen werden eine, doppelt so groß.",
                          .french = "Fais glisser les tuiles. Deux nombres égaux en font un, deux fois plus grand.",
                          .italian = "Fai scorrere le tessere. Due numeri uguali ne fanno uno, grande il doppio.",
                          .spanish = "Desliza las fichas. Dos números iguales se unen en uno del doble.",
                          .portuguese = "Desliza as peças. Dois números iguais tornam-se um, com o dobro do valor."},
          .gameColor = Hex(0xFBC044),
          .hasSinglePlayerScoreWithHighScore = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Z048
