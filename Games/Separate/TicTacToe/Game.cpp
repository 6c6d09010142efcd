#include "Games/Separate/TicTacToe/Game.h"

namespace Tris {

GameInfo Describe() {
  return {.id = "TicTacToe",
          .picture = "tic-tac-toe",
          .section = GameSection::Board,
          .title = {.english = "Tic-Tac-Toe",
                    .german = "Drei gewinnt",
                    .french = "Morpion",
                    .italian = "Tris",
                    .spanish = "Tres en raya",
                    .portuguese = "Jogo do galo"},
          .description = {.english = "Three in a row win. Quick to learn, hard to beat.",
                          .german = "Drei in einer Reihe gewinnen. Schnell gelernt, schwer zu schlagen.",
                          .french = "Trois à la suite gagnent. Vite appris, dur à battre.",
                          .italian = "Tre in fila e hai vinto. Facile da imparare, difficile da battere.",
                          .spanish = "Tres en línea ganan. Fácil de aprender, difícil de vencer.",
                          .portuguese = "Três em linha ganham. Fácil de aprender, difícil de vencer."},
          .gameColor = Hex(0x91E1C3),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Tris
