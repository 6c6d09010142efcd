#include "Games/Separate/Sudoku/Game.h"

namespace Sudoku {

GameInfo Describe() {
  return {.id = "Sudoku",
          .picture = "sudoku",
          .section = GameSection::Puzzles,
          .title = InEveryLanguage("Sudoku"),
          .description = {.english = "Each number from 1 to 9 once in every row, column and box.",
                          .german = "Jede Zahl von 1 bis 9 einmal in jeder Zeile, jeder Spalte und jedem Block.",
                          .french = "Chaque chiffre de 1 à 9 une fois par ligne, par colonne et par bloc.",
                          .italian = "Ogni numero da 1 a 9 una volta in ogni riga, colonna e riquadro.",
                          .spanish = "Cada número del 1 al 9 una vez en cada fila, columna y bloque.",
                          .portuguese = "Cada número de 1 a 9 uma vez em cada linha, coluna e bloco."},
          .gameColor = Hex(0x91D1F3),
          .hasStreakAsScore = true,
          .hasStatistics = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Sudoku
