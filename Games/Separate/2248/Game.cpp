#include "Games/Separate/2248/Game.h"

namespace Z248 {

GameInfo Describe() {
  return {.id = "2248",
          .picture = "2248",
          .section = GameSection::Puzzles,
          .title = InEveryLanguage("2248"),
          .description = {.english = "Link equal numbers to a chain and watch them grow.",
                          .german = "Verbinde gleiche Zahlen zu einer Kette und lass sie wachsen.",
                          .french = "Relie des nombres égaux en une chaîne et regarde-les grandir.",
                          .italian = "Collega numeri uguali in una catena e guardali crescere.",
                          .spanish = "Enlaza números iguales en una cadena y mira cómo crecen.",
                          .portuguese = "Liga números iguais numa cadeia e vê-os crescer."},
          .gameColor = Hex(0xD185B5),
          .hasSinglePlayerScoreWithHighScore = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Z248
