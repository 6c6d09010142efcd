#include "Games/Separate/64_TAPMATCH/Game.h"

#include "Games/Separate/64_TAPMATCH/TapMatchUser.h"

namespace TapMatch {

GameInfo Describe() {
  return {.id = TapMatchUser::GAME_ID,
          .picture = "tile-match",
          .section = GameSection::Puzzles,
          .title = {.english = "Tile Match",
                    .german = "Dreierlei",
                    .french = "Trio de tuiles",
                    .italian = "Tris di tessere",
                    .spanish = "Trío de fichas",
                    .portuguese = "Trio de peças"},
          .description = {.english = "Pick tiles from the pile. Three of a kind vanish; keep room in the tray.",
                          .german = "Nimm Steine vom Stapel. Drei gleiche verschwinden; halte die Ablage frei.",
                          .french = "Prends des tuiles du tas. Trois pareilles disparaissent ; garde de la place.",
                          .italian = "Prendi le tessere dal mucchio. Tre uguali spariscono; lascia spazio nel vassoio.",
                          .spanish = "Toma fichas del montón. Tres iguales desaparecen; deja sitio en la bandeja.",
                          .portuguese = "Tira peças do monte. Três iguais desaparecem; guarda espaço no tabuleiro."},
          .gameColor = Hex(0x4FC6A8),
          .countCaption = {.english = "Tiles",
                           .german = "Steine",
                           .french = "Tuiles",
                           .italian = "Tessere",
                           .spanish = "Fichas",
                           .portuguese = "Peças"},
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace TapMatch
