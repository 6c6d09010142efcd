#include "Games/Separate/Pool/Game.h"

namespace EightBall {

GameInfo Describe() {
  return {.id = "Pool",
          .picture = "pool",
          .section = GameSection::Arcade,
          .title = {.english = "Pool",
                    .german = "Billard",
                    .french = "Billard",
                    .italian = "Biliardo",
                    .spanish = "Billar",
                    .portuguese = "Bilhar"},
          .description = {.english = "Aim, pull the cue, and pocket your balls first. The black one goes last.",
                          .german = "Ziele, stoße und loche deine Kugeln zuerst ein. Die schwarze kommt zum Schluss.",
                          .french = "Vise, tire et empoche tes boules en premier. La noire vient en dernier.",
                          .italian = "Mira, colpisci e imbuca per primo le tue palle. La nera va per ultima.",
                          .spanish = "Apunta, tira y mete tus bolas primero. La negra va al final.",
                          .portuguese = "Aponta, joga e mete as tuas bolas primeiro. A preta fica para o fim."},
          .gameColor = Hex(0x63B27F),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace EightBall
