#include "Games/Separate/75_WORDFINDER/Game.h"

namespace Wordfinder {

GameInfo Describe() {
  return {.id = "75_WORDFINDER",
          .picture = "crossword",
          .section = GameSection::Words,
          .title = {.english = "Crossword",
                    .german = "Kreuzwort",
                    .french = "Mots croisés",
                    .italian = "Parole crociate",
                    .spanish = "Crucigrama",
                    .portuguese = "Palavras cruzadas"},
          .description = {.english = "Swipe over the letters of the wheel and fill the crossword.",
                          .german = "Wische über die Buchstaben im Rad und fülle das Kreuzworträtsel.",
                          .french = "Glisse sur les lettres de la roue et remplis la grille.",
                          .italian = "Scorri sulle lettere della ruota e completa il cruciverba.",
                          .spanish = "Desliza sobre las letras de la rueda y completa el crucigrama.",
                          .portuguese = "Desliza sobre as letras da roda e completa as palavras cruzadas."},
          .gameColor = Hex(0x56B6BB),
          .hasLanguage = true,
          .isLevelBased = true,
          .instantInit = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Wordfinder
