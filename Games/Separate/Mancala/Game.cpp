#include "Games/Separate/Mancala/Game.h"

namespace Mancala {

GameInfo Describe() {
  return {.id = "Mancala",
          .picture = "mancala",
          .section = GameSection::Board,
          .title = {.english = "Mancala"},
          .description = {.english = "Sow your stones around the board and gather more than the computer.",
                          .german = "Säe deine Steine rund ums Brett und sammle mehr als der Computer.",
                          .french = "Sème tes pierres autour du plateau et récoltes-en plus que l'ordinateur.",
                          .italian = "Semina le tue pietre intorno al tavoliere e raccogline più del computer.",
                          .spanish = "Siembra tus piedras por el tablero y reúne más que el ordenador.",
                          .portuguese = "Semeia as tuas pedras à volta do tabuleiro e junta mais do que o computador."},
          .gameColor = Hex(0xDF885F),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Mancala
