#pragma once

#include <array>
#include <optional>
#include <vector>

#include "Games/Separate/93_FREECELL/FreecellLevels.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

namespace Freecell {

// The data on which the choice of the next deal depends.
struct Player {
  Difficulty difficulty = Difficulty::Easy;
  int solvedDeals = 0;
  // The number of deals that were abandoned after several moves since the last solved one.
  int levelsSinceSuccess = 0;
  bool isFirstTimePlayingEver = false;
  std::vector<int> recentLevels{};
  // The player's variants of the game.
  std::array<std::optional<int>, 7> abSettings{};

  // For developers: choose the easiest or hardest of ten candidates, or exactly this deal.
  bool forceLoadExtraEasy = false, forceLoadExtraHard = false;
  std::optional<std::uint32_t> levelNToLoad{};
};

struct LevelChoice {
  int level = 0;
  bool wasFullyRandom = false;
};

// The number of easiest deals from which this player's deals are drawn.
int PoolSize(const Player& player, int levelCount);

// Draws a few deals that were not played recently, and usually chooses the one whose rank among them suits the player,
// but sometimes any of them. Returns nothing if there are no deals. Throws if the level file was truncated.
std::optional<LevelChoice> ChooseLevel(const FreecellLevels& levels, const Player& player, Random& random);

}  // namespace Freecell
