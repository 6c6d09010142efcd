#include "Games/Separate/DotsAndBoxes/Game.h"

namespace DotsBoxes {

GameInfo Describe() {
  return {
      .id = "DotsAndBoxes",
      .picture = "dots-and-boxes",
      .section = GameSection::Board,
      .title = {.english = "Dots & Boxes",
                .german = "Käsekästchen",
                .french = "Points et carrés",
                .italian = "Punti e quadrati",
                .spanish = "Puntos y cajas",
                .portuguese = "Pontos e caixas"},
      .description = {.english = "Draw a line each turn. Who closes a box owns it and draws again.",
                      .german =
                          "Ziehe abwechselnd eine Linie. Wer ein Kästchen schließt, bekommt es und zieht noch einmal.",
                      .french = "Trace un trait à chaque tour. Qui ferme un carré le gagne et rejoue.",
                      .italian = "Traccia una linea a ogni turno. Chi chiude un quadrato lo conquista e gioca ancora.",
                      .spanish = "Traza una línea por turno. Quien cierra una caja se la queda y repite.",
                      .portuguese = "Traça uma linha por jogada. Quem fecha uma caixa fica com ela e joga outra vez."},
      .gameColor = Hex(0xFAAFBF),
      .ground = GroundKind::Turns,
      .hasPlayerVsEngineScore = true,
      .closeNeedsConfirmation = true,
      .build = Build,
      .buildTutorial = BuildTutorial};
}

}  // namespace DotsBoxes
