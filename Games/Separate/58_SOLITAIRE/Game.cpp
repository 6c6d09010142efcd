#include "Games/Separate/58_SOLITAIRE/Game.h"

namespace Solitaire {

GameInfo Describe() {
  return {
      .id = "58_SOLITAIRE",
      .picture = "klondike",
      .section = GameSection::Cards,
      .title = {.english = "Solitaire",
                .german = "Solitär",
                .french = "Solitaire",
                .italian = "Solitario",
                .spanish = "Solitario",
                .portuguese = "Paciência"},
      .description = {.english = "The classic with seven columns. Sort all cards by suit, from ace to king.",
                      .german =
                          "Der Klassiker mit sieben Reihen. Sortiere alle Karten nach Farben, vom Ass bis zum König.",
                      .french = "Le classique à sept colonnes. Trie toutes les cartes par couleur, de l'as au roi.",
                      .italian = "Il classico a sette colonne. Ordina tutte le carte per seme, dall'asso al re.",
                      .spanish = "El clásico de siete columnas. Ordena todas las cartas por palo, del as al rey.",
                      .portuguese = "O clássico de sete colunas. Ordena todas as cartas por naipe, do ás ao rei."},
      .gameColor = Hex(0x7ECB76),
      .ground = GroundKind::CardTable,
      .hasSinglePlayerScoreWithHighScore = true,
      .closeNeedsConfirmation = true,
      .build = Build,
      .buildTutorial = BuildTutorial};
}

}  // namespace Solitaire
