#include "Games/Separate/Snake/Game.h"

namespace Snake2 {

GameInfo Describe() {
  return {.id = "Snake",
          .picture = "snake",
          .section = GameSection::Arcade,
          .title = {.english = "Snake",
                    .german = "Schlange",
                    .french = "Serpent",
                    .italian = "Serpente",
                    .spanish = "Serpiente",
                    .portuguese = "Serpente"},
          .description = {.english = "Eat, grow, and mind your own tail.",
                          .german = "Friss, wachse und gib auf deinen Schwanz acht.",
                          .french = "Mange, grandis et attention à ta queue.",
                          .italian = "Mangia, cresci e attento alla tua coda.",
                          .spanish = "Come, crece y cuidado con tu propia cola.",
                          .portuguese = "Come, cresce e cuidado com a tua própria cauda."},
          .gameColor = Hex(0xC5DB60),
          .hasSinglePlayerScoreWithHighScore = true,
          .startingScore = 3,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Snake2
