/*
 * Turns the share of games won into whole-number rates, stores them in a compact file, and draws
 * the next deal from them. PickALevel draws random deals until one meets the player's least rate,
 * and ChooseLevel repeats this to keep the easiest of several. A rate's position in the vector is
 * the number of its deal, so the order must not change.
 */
#include "Games/Separate/58_SOLITAIRE/SolitaireLevels.h"

#include <algorithm>

#include "toolkit/cards/LevelFile.h"

namespace Solitaire {
namespace {

constexpr int MAX_DRAWS = 200;

// A deal is only chosen if at least this share of its games is won. By variant, then by difficulty.
constexpr double LEAST_RATIOS[][3] = {{0, 0, 0},           {0.001, 0.001, 0.001}, {0.02, 0.01, 0.001},
                                      {0.02, 0.015, 0.01}, {0.05, 0.022, 0.01},   {0.05, 0.035, 0.025},
                                      {0.07, 0.04, 0.02},  {0.1, 0.075, 0.025},   {0.135, 0.08, 0.03},
                                      {0.175, 0.08, 0.03}, {0.175, 0.1, 0.04},    {0.22, 0.1, 0.04},
                                      {0.22, 0.1, 0.04}};

// Variant 1 gives two candidates from the third loss on. Variant 2 gives two after exactly three
// losses and three after more.
int CandidateCount(const Player& player) {
  if (player.levelsSinceSuccess < 3 || !player.helpVariant) return 1;
  int variant = *player.helpVariant;
  if (!Enforce::InRange(variant, 0, 3, "help after a losing run") || variant == 0) return 1;
  return variant == 2 && player.levelsSinceSuccess > 3 ? 3 : 2;
}

int PickALevel(const SolitaireLevels& levels, const Player& player, Random& random) {
  int minRatioS = LeastRate(player);
  for (int attempt = 0;; ++attempt) {
    int level = random.Below(levels.Count());
    int rate = levels.SuccessRate(level);
    bool isRecent = std::ranges::find(player.recentLevels, level) != player.recentLevels.end();
    if (rate != SolitaireLevels::NEVER && rate >= minRatioS && !isRecent) return level;
    // Attempt 200, which is the 201st draw, is returned even if it doesn't fit, so that the search
    // ends.
    if (!Enforce::LessThan(attempt, MAX_DRAWS, "no Klondike deal suits the player")) return level;
  }
}

}  // namespace

std::optional<SolitaireLevels> SolitaireLevels::Load(Difficulty difficulty) {
  return LoadLevelFile<SolitaireLevels>("58_SOLITAIRE/levels_" + std::to_string(int(difficulty)));
}

SolitaireLevels SolitaireLevels::Read(std::string bytes) {
  BinaryReader reader(std::move(bytes));
  SolitaireLevels levels;
  // The file holds each rate plus one, so that NEVER becomes 0 and RATE_SCALE becomes 65535, which
  // just fits into 16 bits.
  for (int value : ReadLevelValues(reader)) levels.rates.push_back(value - 1);
  return levels;
}

SolitaireLevels SolitaireLevels::FromRatios(std::span<const double> ratios) {
  SolitaireLevels levels;
  // A tiny positive share is cut to 0, which still differs from NEVER, so such a deal can be
  // chosen.
  for (double ratio : ratios) levels.rates.push_back(ratio > 0 ? int(ratio * RATE_SCALE) : NEVER);
  return levels;
}

std::string SolitaireLevels::Bytes() const {
  BinaryWriter writer;
  writer.Write<std::int32_t>(Count());
  for (int rate : rates) writer.Write<std::uint16_t>(std::uint16_t(rate + 1));
  return writer.Bytes();
}

int LeastRate(const Player& player) {
  if (!player.leastRateVariant) return 0;
  int variant = *player.leastRateVariant;
  if (!Enforce::InRange(variant, 0, int(std::size(LEAST_RATIOS)), "least success rate")) return 0;
  // Cut to a whole number as in FromRatios, so that a deal with exactly the least share passes:
  // 0.04 gives 2621 in both.
  return int(LEAST_RATIOS[variant][std::min(int(player.difficulty), 2)] * SolitaireLevels::RATE_SCALE);
}

std::optional<int> ChooseLevel(const SolitaireLevels& levels, const Player& player, Random& random) {
  if (levels.Count() == 0) return {};
  int chosen = PickALevel(levels, player, random);
  for (int i = CandidateCount(player); i > 1; --i) {
    int level = PickALevel(levels, player, random);
    if (levels.SuccessRate(level) > levels.SuccessRate(chosen)) chosen = level;
  }
  return chosen;
}

}  // namespace Solitaire
