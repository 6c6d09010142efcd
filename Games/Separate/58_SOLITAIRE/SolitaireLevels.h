#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

namespace Solitaire {

// How many cards the stock turns over at once.
constexpr int DrawCount(Difficulty difficulty) { return int(difficulty) + 1; }

// How often each numbered deal of one difficulty is won.
class SolitaireLevels {
 public:
  // The rate of deals that are never chosen. The other rates range from 0 to RATE_SCALE.
  static constexpr int NEVER = -1;
  static constexpr int RATE_SCALE = 65534;

  // Loads the file that comes with the game. Returns nothing if it is missing or damaged, which is logged.
  static std::optional<SolitaireLevels> Load(Difficulty difficulty);
  // Throws if the bytes are not a level file.
  static SolitaireLevels Read(std::string bytes);
  // Takes the share of games won for each deal, from 0 to 1. Deals that were never won are never chosen.
  static SolitaireLevels FromRatios(std::span<const double> ratios);

  int Count() const { return int(rates.size()); }
  int SuccessRate(int level) const { return rates[level]; }

  std::string Bytes() const;

 private:
  std::vector<int> rates;
};

// The data on which the choice of the next deal depends.
struct Player {
  Difficulty difficulty = Difficulty::Easy;
  // How many games the player has left since the last win. Those with only a few moves don't count.
  int levelsSinceSuccess = 0;
  std::vector<int> recentLevels{};
  // The player's variants of the game, which determine the lowest success rate and the help after a losing run.
  std::optional<int> leastRateVariant{}, helpVariant{};
};

// The success rate that this player's deals must reach.
int LeastRate(const Player& player);

// Draws a deal that is won often enough and was not played recently. After a losing run, some players get the easiest
// of two or three such deals instead. Returns nothing if there are no deals.
std::optional<int> ChooseLevel(const SolitaireLevels& levels, const Player& player, Random& random);

}  // namespace Solitaire
