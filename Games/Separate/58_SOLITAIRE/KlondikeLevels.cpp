/*
 * Stores how often each Klondike deal is won and chooses a deal that suits a player. The rates
 * come from ratios or from bytes, and Bytes writes the form that Read accepts. ChooseLevel draws
 * random deals that reach LeastRate, and draws more of them after a losing run to keep the
 * easiest.
 */
#include "Games/Separate/58_SOLITAIRE/KlondikeLevels.h"

#include <algorithm>
#include <fstream>

#include "foundation/Enforce.h"

namespace Solitaire {
namespace {

constexpr int MAX_DRAWS = 200;

// By variant, then by difficulty.
constexpr double LEAST_RATIOS[][3] = {{0, 0, 0},           {0.001, 0.001, 0.001}, {0.02, 0.01, 0.001},
                                      {0.02, 0.015, 0.01}, {0.05, 0.022, 0.01},   {0.05, 0.035, 0.025},
                                      {0.07, 0.04, 0.02},  {0.1, 0.075, 0.025},   {0.135, 0.08, 0.03},
                                      {0.175, 0.08, 0.03}, {0.175, 0.1, 0.04},    {0.22, 0.1, 0.04},
                                      {0.22, 0.1, 0.04}};

// Variant 1 gives two candidates from the third level without success on. Variant 2 gives two at
// the third and three from the fourth.
int CandidateCount(const Player& player) {
  if (player.levelsSinceSuccess < 3 || !player.helpVariant) return 1;
  int variant = *player.helpVariant;
  if (!Enforce::InRange(variant, 0, 3, "help after a losing run") || variant == 0) return 1;
  return variant == 2 && player.levelsSinceSuccess > 3 ? 3 : 2;
}

int PickALevel(const KlondikeLevels& levels, const Player& player, Random& random) {
  int leastRate = LeastRate(player);
  for (int attempt = 0;; ++attempt) {
    int level = random.Below(levels.Count());
    int rate = levels.SuccessRate(level);
    bool isRecent = std::ranges::find(player.recentLevels, level) != player.recentLevels.end();
    // Deals marked NEVER are refused even if the least rate is 0.
    if (rate != KlondikeLevels::NEVER && rate >= leastRate && !isRecent) return level;
    // When the limit is reached, the last draw is returned even if it does not suit, so strict
    // demands can't cause an endless loop.
    if (!Enforce::LessThan(attempt, MAX_DRAWS, "no Klondike deal suits the player")) return level;
  }
}

}  // namespace

std::optional<KlondikeLevels> KlondikeLevels::Read(std::span<const std::uint8_t> bytes) {
  constexpr std::size_t header = 4;
  if (bytes.size() < header) return {};
  std::uint32_t count = bytes[0] | bytes[1] << 8 | bytes[2] << 16 | std::uint32_t(bytes[3]) << 24;
  // Dividing the size instead of doubling the count avoids an overflow with a huge count.
  if (count > (bytes.size() - header) / 2) return {};

  KlondikeLevels levels;
  for (std::uint32_t i = 0; i < count; ++i) {
    std::size_t at = header + 2 * i;
    // Rates are stored plus one, low byte first, so that -1 fits into unsigned bytes: 0, 0 is read
    // as -1 and 11, 0 as 10.
    levels.rates.push_back((bytes[at] | bytes[at + 1] << 8) - 1);
  }
  return levels;
}

KlondikeLevels KlondikeLevels::FromRatios(std::span<const double> ratios) {
  KlondikeLevels levels;
  for (double ratio : ratios) levels.rates.push_back(ratio > 0 ? int(ratio * RATE_SCALE) : NEVER);
  return levels;
}

std::vector<std::uint8_t> KlondikeLevels::Bytes() const {
  std::vector<std::uint8_t> bytes;
  for (int shift = 0; shift < 32; shift += 8) bytes.push_back(std::uint8_t(rates.size() >> shift));
  for (int rate : rates) {
    bytes.push_back(std::uint8_t(rate + 1));
    bytes.push_back(std::uint8_t((rate + 1) >> 8));
  }
  return bytes;
}

void KlondikeLevels::Save(const std::filesystem::path& file) const {
  auto bytes = Bytes();
  // Binary mode keeps bytes that equal a line break unchanged. The stream is a temporary, so it
  // closes at the end of the statement.
  std::ofstream(file, std::ios::binary)
      .write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
}

int LeastRate(const Player& player) {
  if (!player.leastRateVariant) return 0;
  int variant = *player.leastRateVariant;
  if (!Enforce::InRange(variant, 0, int(std::size(LEAST_RATIOS)), "least success rate")) return 0;
  // Difficulties above 2 use the last column. Variant 7 with difficulty 1 demands a ratio of
  // 0.075.
  return int(LEAST_RATIOS[variant][std::min(int(player.difficulty), 2)] * KlondikeLevels::RATE_SCALE);
}

std::optional<int> ChooseLevel(const KlondikeLevels& levels, const Player& player, Random& random) {
  if (levels.Count() == 0) return {};
  int chosen = PickALevel(levels, player, random);
  for (int i = CandidateCount(player); i > 1; --i) {
    int level = PickALevel(levels, player, random);
    // On a tie the earlier draw stays. The same deal may be drawn twice.
    if (levels.SuccessRate(level) > levels.SuccessRate(chosen)) chosen = level;
  }
  return chosen;
}

}  // namespace Solitaire
