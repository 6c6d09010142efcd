#include "Games/Separate/93_FREECELL/Game.h"

namespace Freecell {

GameInfo Describe() {
  return {
      .id = "93_FREECELL",
      .picture = "freecell",
      .section = GameSection::Cards,
      .title = InEveryLanguage("Freecell"),
      .description = {.english = "Every card lies open. Park a few of them and plan your way through.",
                      .german = "Alle Karten liegen offen. Parke ein paar davon und plane deinen Weg.",
                      .french = "Toutes les cartes sont visibles. Mets-en quelques-unes de côté et prépare ton chemin.",
                      .italian = "Tutte le carte sono scoperte. Mettine da parte alcune e pianifica le mosse.",
                      .spanish = "Todas las cartas están a la vista. Aparta algunas y planea tu camino.",
                      .portuguese = "Todas as cartas estão à vista. Guarda algumas e planeia o teu caminho."},
      .gameColor = Hex(0x6DCEE1),
      .ground = GroundKind::CardTable,
      .hasStreakAsScore = true,
      .hasStatistics = true,
      .build = Build,
      .buildTutorial = BuildTutorial};
}

}  // namespace Freecell
