#include "Games/Separate/93_FREECELL/Game.h"

#include "Games/Separate/93_FREECELL/FreecellTexts.h"

namespace Freecell {

GameInfo Describe() {
  return {.id = "93_FREECELL",
          .picture = "freecell",
          .section = GameSection::Cards,
          .title = InEveryLanguage("Freecell"),
          .description = FreecellTexts::DESCRIPTION,
          .gameColor = Hex(0x6DCEE1),
          .ground = GroundKind::CardTable,
          .hasStreakAsScore = true,
          .hasStatistics = true,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Freecell
