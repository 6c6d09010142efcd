#include "Games/Separate/66_CHESS2/Game.h"

namespace Chess {

GameInfo Describe() {
  return {.id = "66_CHESS2",
          .picture = "chess",
          .section = GameSection::Board,
          .title = {.english = "Chess",
                    .german = "Schach",
                    .french = "Échecs",
                    .italian = "Scacchi",
                    .spanish = "Ajedrez",
                    .portuguese = "Xadrez"},
          .description = {.english = "The game of kings. Trap the other king before yours is caught.",
                          .german = "Das Spiel der Könige. Setze den anderen König matt, bevor es deinen trifft.",
                          .french = "Le jeu des rois. Piège le roi adverse avant que le tien ne soit pris.",
                          .italian = "Il gioco dei re. Intrappola il re avversario prima che tocchi al tuo.",
                          .spanish = "El juego de los reyes. Atrapa al rey rival antes de que caiga el tuyo.",
                          .portuguese = "O jogo dos reis. Encurrala o rei adversário antes que apanhem o teu."},
          .gameColor = Hex(0xA3AFF4),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Chess
