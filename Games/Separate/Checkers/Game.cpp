#include "Games/Separate/Checkers/Game.h"

namespace Dama {

GameInfo Describe() {
  return {.id = "Checkers",
          .picture = "checkers",
          .section = GameSection::Board,
          .title = {.english = "Checkers",
                    .german = "Dame",
                    .french = "Dames",
                    .italian = "Dama",
                    .spanish = "Damas",
                    .portuguese = "Damas"},
          .description = {.english = "Jump over the other pieces to take them, and crown your own.",
                          .german = "Springe über die anderen Steine, um sie zu schlagen, und kröne deine eigenen.",
                          .french = "Saute par-dessus les pions adverses pour les prendre et couronne les tiens.",
                          .italian = "Salta le pedine avversarie per prenderle e fai dama con le tue.",
                          .spanish = "Salta sobre las fichas rivales para comerlas y corona las tuyas.",
                          .portuguese = "Salta por cima das peças adversárias para as comer e coroa as tuas."},
          .gameColor = Hex(0xFB9E50),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Dama
