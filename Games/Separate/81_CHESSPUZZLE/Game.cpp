#include "Games/Separate/81_CHESSPUZZLE/Game.h"

namespace ChessPuzzles {

GameInfo Describe() {
  return {.id = "81_CHESSPUZZLE",
          .picture = "chess-puzzles",
          .section = GameSection::Board,
          .title = {.english = "Chess Puzzles",
                    .german = "Schachrätsel",
                    .french = "Problèmes d'échecs",
                    .italian = "Problemi di scacchi",
                    .spanish = "Problemas de ajedrez",
                    .portuguese = "Problemas de xadrez"},
          .description = {.english = "One position, one best move. Find it, and the puzzles grow with you.",
                          .german = "Eine Stellung, ein bester Zug. Finde ihn, und die Rätsel wachsen mit dir.",
                          .french = "Une position, un meilleur coup. Trouve-le, et les problèmes progressent avec toi.",
                          .italian = "Una posizione, una mossa migliore. Trovala, e i problemi cresceranno con te.",
                          .spanish = "Una posición, una jugada mejor. Encuéntrala y los problemas crecerán contigo.",
                          .portuguese = "Uma posição, um melhor lance. Encontra-o, e os problemas crescem contigo."},
          .gameColor = Hex(0xA691E8),
          .isLevelBased = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace ChessPuzzles
