#include "Games/Separate/FruitMerge/Game.h"

namespace Watermelon {

GameInfo Describe() {
  return {.id = "FruitMerge",
          .picture = "fruit-merge",
          .section = GameSection::Arcade,
          .title = {.english = "Fruit Merge",
                    .german = "Früchte-Mix",
                    .french = "Fusion de fruits",
                    .italian = "Fondi la frutta",
                    .spanish = "Fusión de frutas",
                    .portuguese = "Fusão de frutas"},
          .description = {.english = "Drop fruit on equal fruit, and both become a bigger one.",
                          .german = "Lass Früchte auf gleiche fallen, und beide werden zu einer größeren.",
                          .french = "Lâche un fruit sur son pareil, et les deux en font un plus gros.",
                          .italian = "Fai cadere un frutto sul suo uguale, e i due ne fanno uno più grande.",
                          .spanish = "Deja caer una fruta sobre otra igual y las dos harán una más grande.",
                          .portuguese = "Deixa cair uma fruta sobre outra igual, e as duas fazem uma maior."},
          .gameColor = Hex(0xF281AC),
          .hasSinglePlayerScoreWithHighScore = true,
          .newBestY = 128,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Watermelon
