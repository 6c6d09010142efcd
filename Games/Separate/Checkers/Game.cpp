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
          .description = {.english = "Take or block all blue pieces to win. You take them by jumping.",
                          .german = "Schlage oder blockiere alle blauen Steine. Geschlagen wird durch Überspringen.",
                          .french = "Prends ou bloque tous les pions bleus pour gagner. On prend en sautant.",
                          .italian = "Cattura o blocca tutte le pedine blu per vincere. Si cattura saltando.",
                          .spanish = "Come o bloquea todas las fichas azules para ganar. Se come saltando.",
                          .portuguese = "Come ou bloqueia todas as peças azuis para ganhar. Come-se a saltar."},
          .gameColor = Hex(0xFB9E50),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Dama
