#include "Games/Separate/TableTennis/Game.h"

namespace PingPong {

GameInfo Describe() {
  return {.id = "TableTennis",
          .picture = "table-tennis",
          .section = GameSection::Arcade,
          .title = {.english = "Table Tennis",
                    .german = "Tischtennis",
                    .french = "Tennis de table",
                    .italian = "Ping pong",
                    .spanish = "Tenis de mesa",
                    .portuguese = "Ténis de mesa"},
          .description = {.english = "Move your bat, give the ball some spin, and win the rally.",
                          .german = "Bewege deinen Schläger, gib dem Ball Drall und gewinne den Ballwechsel.",
                          .french = "Bouge ta raquette, donne de l'effet à la balle et gagne l'échange.",
                          .italian = "Muovi la racchetta, dai effetto alla pallina e vinci lo scambio.",
                          .spanish = "Mueve tu pala, da efecto a la bola y gana el punto.",
                          .portuguese = "Move a tua raquete, dá efeito à bola e ganha a jogada."},
          .gameColor = Hex(0xF8C384),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace PingPong
