#include "Games/Separate/EchoTones/Game.h"

namespace EchoTones {

GameInfo Describe() {
  return {.id = "MemorySequence",
          .picture = "memory-sequence",
          .section = GameSection::Arcade,
          .title = {.english = "Echo Tones",
                    .german = "Echotöne",
                    .french = "Échos",
                    .italian = "Eco di note",
                    .spanish = "Ecos",
                    .portuguese = "Ecos"},
          .description = {.english = "Listen and watch, then play the tones in the same order.",
                          .german = "Hör und sieh zu, dann spiele die Töne in derselben Reihenfolge.",
                          .french = "Écoute et regarde, puis joue les sons dans le même ordre.",
                          .italian = "Ascolta e guarda, poi suona le note nello stesso ordine.",
                          .spanish = "Escucha y mira, y luego toca los tonos en el mismo orden.",
                          .portuguese = "Ouve e observa, depois toca os tons pela mesma ordem."},
          .gameColor = Hex(0xF77363),
          .hasSinglePlayerScoreWithHighScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace EchoTones
