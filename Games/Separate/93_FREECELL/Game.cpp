/*
 * Describes the game to the shell as plain data, with Build and BuildTutorial handed over as
 * functions to be called later.
 */
#include "Games/Separate/93_FREECELL/Game.h"

#include "Games/Separate/93_FREECELL/FreecellTexts.h"
#include "shell/match/MatchTexts.h"

namespace Freecell {

GameInfo Describe() {
  // The colour has the same value as LAGOON in the tutorial, but the two are separate constants
  // and have to be changed together.
  return {.id = "93_FREECELL",
          .picture = "freecell",
          .section = GameSection::Cards,
          .title = InEveryLanguage("Freecell"),
          .description = FreecellTexts::DESCRIPTION,
          .gameColor = Hex(0x6DCEE1),
          .ground = GroundKind::CardTable,
          .hasStreakAsScore = true,
          .hasStatistics = true,
          .restartTitle = MatchTexts::START_NEW_GAME,
          .restartDescriptionWhenWillEndStreak = MatchTexts::STREAK_ENDS_UNLESS_FINISHED,
          .resumeTitle = MatchTexts::CONTINUE_GAME,
          .build = Build,
          .buildTutorial = BuildTutorial};
}

}  // namespace Freecell
