#include "Games/Separate/FourInARow/Game.h"

namespace Connect4 {

GameInfo Describe() {
  return {
      .id = "FourInARow",
      .picture = "four-in-a-row",
      .section = GameSection::Board,
      .title = {.english = "Four in a Row",
                .german = "Vier in einer Reihe",
                .french = "Quatre à la suite",
                .italian = "Quattro in fila",
                .spanish = "Cuatro en línea",
                .portuguese = "Quatro em linha"},
      .description = {.english = "Drop your discs and line up four: across, upwards or slanting.",
                      .german = "Lass deine Scheiben fallen und bringe vier in eine Reihe: quer, hoch oder schräg.",
                      .french = "Lâche tes jetons et alignes-en quatre : en ligne, en colonne ou en diagonale.",
                      .italian = "Lascia cadere i gettoni e allineane quattro: in riga, in colonna o in diagonale.",
                      .spanish = "Deja caer tus fichas y alinea cuatro: en fila, en columna o en diagonal.",
                      .portuguese = "Deixa cair as tuas fichas e alinha quatro: em linha, em coluna ou na diagonal."},
      .gameColor = Hex(0x6BB3F1),
      .ground = GroundKind::Turns,
      .closeNeedsConfirmation = true,
      .build = Build,
      .buildTutorial = BuildTutorial};
}

}  // namespace Connect4
