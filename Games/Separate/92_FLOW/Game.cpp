#include "Games/Separate/92_FLOW/Game.h"

namespace Flow {

GameInfo Describe() {
  return {.id = "92_FLOW",
          .picture = "line-puzzle",
          .section = GameSection::Puzzles,
          .title = {.english = "Line Puzzle",
                    .german = "Linienrätsel",
                    .french = "Casse-tête de lignes",
                    .italian = "Puzzle di linee",
                    .spanish = "Puzle de líneas",
                    .portuguese = "Puzzle de linhas"},
          .description = {.english = "Join the two dots of each colour. Lines never cross.",
                          .german = "Verbinde die zwei Punkte jeder Farbe. Linien kreuzen sich nie.",
                          .french = "Relie les deux points de chaque couleur. Les lignes ne se croisent pas.",
                          .italian = "Unisci i due punti di ogni colore. Le linee non si incrociano.",
                          .spanish = "Une los dos puntos de cada color. Las líneas no se cruzan.",
                          .portuguese = "Une os dois pontos de cada cor. As linhas não se cruzam."},
          .gameColor = Hex(0xFC9981),
          .isLevelBased = true,
          .instantInit = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Flow
