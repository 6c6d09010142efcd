#include "Games/Separate/Mancala/Game.h"

namespace Mancala {

GameInfo Describe() {
  return {.id = "Mancala",
          .picture = "mancala",
          .section = GameSection::Board,
          .title = InEveryLanguage("Mancala"),
          .description = {.english = "Gather more stones than the computer. Those left on your side count, too.",
                          .german = "Sammle mehr Steine als der Computer. Was bei dir übrig bleibt, zählt mit.",
                          .french = "Récolte plus de graines que l'ordinateur. Celles de ton côté comptent aussi.",
                          .italian = "Raccogli più semi del computer. Contano anche quelli rimasti dalla tua parte.",
                          .spanish = "Reúne más semillas que el ordenador. También cuentan las de tu lado.",
                          .portuguese = "Junta mais sementes do que o computador. Também contam as do teu lado."},
          .gameColor = Hex(0xDF885F),
          .ground = GroundKind::Turns,
          .hasPlayerVsEngineScore = true,
          .closeNeedsConfirmation = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Mancala
