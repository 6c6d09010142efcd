#include "Games/Separate/93_FREECELL/Game.h"

namespace Freecell {

GameInfo Describe() {
  return {
      .id = "93_FREECELL",
      .picture = "freecell",
      .section = GameSection::Cards,
      .title = {.english = "Freecell"},
      .description = {.english = "Every card lies open. Park up to four of them and plan your way through.",
                      .german = "Alle Karten liegen offen. Parke bis zu vier davon und plane deinen Weg.",
                      .french =
                          "Toutes les cartes sont visibles. Mets-en jusqu'à quatre de côté et prépare ton chemin.",
                      .italian = "Tutte le carte sono scoperte. Mettine da parte fino a quattro e pianifica le mosse.",
                      .spanish = "Todas las cartas están a la vista. Aparta hasta cuatro y planea tu camino.",
                      .portuguese = "Todas as cartas estão à vista. Guarda até quatro e planeia o teu caminho."},
      .gameColor = Hex(0x6DCEE1),
      .ground = GroundKind::CardTable,
      .hasStreakAsScore = true,
      .hasStatistics = true,
      .build = Build,
      .buildTutorial = BuildTutorial};
}

}  // namespace Freecell
