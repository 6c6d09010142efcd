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
  // How many deals the player has abandoned since the last solved one. Those with only a few moves don't count.
  int levelsSinceSuccess = 0;
  bool isFirstTimePlayingEver = false;
  std::vector<int> recentLevels{};
  // The player's variants of the game.
  std::array<std::optional<int>, 7> abSettings{};

  // For developers: usually choose the easiest or hardest of ten candidates, or always choose deal `levelNToLoad`.
  bool forceLoadExtraEasy = false, forceLoadExtraHard = false;
  std::optional<std::uint32_t> levelNToLoad{};
};

struct LevelChoice {
  int level = 0;
  bool wasFullyRandom = false;
};

// Returns how many of the easiest deals this player's deals are drawn from.
int PoolSize(const Player& player, int levelCount);

// Draws a few deals that were not played recently, and usually chooses the one whose rank among them suits the player,
// but sometimes any of them. Returns nothing if there are no deals. Throws if the level file was truncated.
std::optional<LevelChoice> ChooseLevel(const FreecellLevels& levels, const Player& player, Random& random);

}  // namespace Freecell
