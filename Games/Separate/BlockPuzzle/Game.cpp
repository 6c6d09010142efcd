#include "Games/Separate/BlockPuzzle/Game.h"

namespace BlockPuzzle {

GameInfo Describe() {
  return {.id = "BlockPuzzle",
          .picture = "block-puzzle",
          .section = GameSection::Puzzles,
          .title = {.english = "Block Puzzle",
                    .german = "Blockpuzzle",
                    .french = "Puzzle de blocs",
                    .italian = "Puzzle di blocchi",
                    .spanish = "Puzle de bloques",
                    .portuguese = "Puzzle de blocos"},
          .description = {.english = "Fit the pieces into the grid. Full rows and columns clear the way.",
                          .german = "Passe die Teile in das Feld ein. Volle Reihen und Spalten schaffen Platz.",
                          .french = "Place les pièces dans la grille. Lignes et colonnes pleines font de la place.",
                          .italian = "Incastra i pezzi nella griglia. Righe e colonne piene liberano spazio.",
                          .spanish = "Encaja las piezas en la cuadrícula. Filas y columnas llenas dejan sitio.",
                          .portuguese = "Encaixa as peças na grelha. Linhas e colunas cheias abrem espaço."},
          .gameColor = Hex(0xD2B6F0),
          .hasSinglePlayerScoreWithHighScore = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace BlockPuzzle
