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
  // The rate of a deal that is never chosen. The others reach from 0 to RATE_SCALE.
  static constexpr int NEVER = -1;
  static constexpr int RATE_SCALE = 65534;

  // The file that comes with the game. None when it is missing or damaged, which is logged.
  static std::optional<SolitaireLevels> Load(Difficulty difficulty);
  // Throws when the bytes are no level file.
  static SolitaireLevels Read(std::string bytes);
  // From the share of games won, 0 to 1. Deals that nobody won are never chosen.
  static SolitaireLevels FromRatios(std::span<const double> ratios);

  int Count() const { return int(rates.size()); }
  int SuccessRate(int level) const { return rates[level]; }

  std::string Bytes() const;

 private:
  std::vector<int> rates;
};

// What the choice of the next deal depends on.
struct Player {
  Difficulty difficulty = Difficulty::Easy;
  // Games left without a win since the last one.
  int levelsSinceSuccess = 0;
  std::vector<int> recentLevels{};
  // The variants of the game that this player has: the least success rate and the help after a losing run.
  std::optional<int> leastRateVariant{}, helpVariant{};
};

// The success rate that this player's deals must reach.
int LeastRate(const Player& player);

// Draws a deal that can be won often enough and was not played lately, or after a losing run the easiest of a few.
// None when there are no deals.
std::optional<int> ChooseLevel(const SolitaireLevels& levels, const Player& player, Random& random);

}  // namespace Solitaire
