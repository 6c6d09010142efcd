#pragma once

#include <array>
#include <optional>
#include <vector>

#include "Games/Separate/93_FREECELL/FreecellLevels.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

namespace Freecell {

// What the choice of the next deal depends on.
struct Player {
  Difficulty difficulty = Difficulty::Easy;
  int solvedDeals = 0;
  // Deals given up after some moves since the last solved one.
  int levelsSinceSuccess = 0;
  bool isFirstTimePlayingEver = false;
  std::vector<int> recentLevels{};
  // The variants of the game that this player has.
  std::array<std::optional<int>, 7> abSettings{};

  // For developers: the easiest or the hardest of ten draws, or this very deal.
  bool forceLoadExtraEasy = false, forceLoadExtraHard = false;
  std::optional<std::uint32_t> levelNToLoad{};
};

struct LevelChoice {
  int level = 0;
  bool wasFullyRandom = false;
};

// How many of the easiest deals this player may get.
int PoolSize(const Player& player, int levelCount);

// Draws a few deals that were not played lately and takes the one whose rank among them suits the player. None when
// there are no deals. Throws when the file of levels ended too early.
std::optional<LevelChoice> ChooseLevel(const FreecellLevels& levels, const Player& player, Random& random);

}  // namespace Freecell
