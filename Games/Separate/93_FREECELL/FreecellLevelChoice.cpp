/*
 * Chooses the next deal by drawing a few candidates from the easiest part of the ordered levels
 * and sorting them by difficulty. The player's difficulty, recent failures and variants set the
 * size of that pool, the number of candidates and the rank that is dealt. A developer's override
 * is applied last, so it wins over both the ranked and the random choice.
 */
#include "Games/Separate/93_FREECELL/FreecellLevelChoice.h"

#include <fmt/format.h>

#include <algorithm>

#include "foundation/Enforce.h"
#include "foundation/Log.h"

namespace Freecell {
namespace {

constexpr int MAX_DRAWS = 200;
constexpr int FORCED_CANDIDATES = 10;
constexpr float FULLY_RANDOM_CHANCE = 0.1f;

// The player's variant of a setting; 0 is the standard game.
int Variant(const Player& player, int setting) {
  constexpr int counts[] = {3, 2, 5, 3, 2, 4, 3};
  int variant = player.abSettings[setting].value_or(0);
  // A variant that fails the check becomes 0, which keeps the table lookups in range. The counts
  // must therefore match those tables: setting 5 has four variants and PoolSize has four fractions
  // for it.
  return Enforce::InRange(variant, 0, counts[setting], "variant of Freecell") ? variant : 0;
}

struct Draw {
  int candidates;
  // The index of the candidate to deal, counted from the easiest.
  int rank;
};

Draw DrawFor(const Player& player, Random& random) {
  if (player.forceLoadExtraEasy) return {FORCED_CANDIDATES, 0};
  if (player.forceLoadExtraHard) return {FORCED_CANDIDATES, FORCED_CANDIDATES - 1};
  // The numeric value of the difficulty is used as the rank, so reordering that enum would change
  // which candidate is dealt.
  Draw draw{4, int(player.difficulty)};
  switch (player.difficulty) {
    case Difficulty::Easy:
      draw.candidates += Variant(player, 1);
      break;
    case Difficulty::Medium: {
      constexpr int extra[] = {0, 1, 0, 1, 2};
      int variant = Variant(player, 2);
      draw.candidates += extra[variant];
      if (variant == 2 || variant == 3) draw.rank = 0;
      break;
    }
    case Difficulty::Hard:
      draw.candidates = 3;
      // The comparison adds 0 or 1, so variant 1 gets a fourth candidate half of the time and the
      // other variant three times out of four.
      if (int variant = Variant(player, 3)) draw.candidates += random.Value() < (variant == 1 ? 0.5f : 0.75f);
      break;
    default:
      Enforce::Fail("Unexpected difficulty");
      draw = {3, 1};
  }
  // With more candidates, the chosen one is easier, which helps players who struggle.
  if (player.levelsSinceSuccess > 2) {
    int variant = Variant(player, 0);
    // Variant 1 adds one candidate. Variant 2 also adds one after three failures, but two from the
    // fourth on.
    draw.candidates += variant == 2 && player.levelsSinceSuccess > 3 ? 2 : std::min(variant, 1);
  }
  return draw;
}

LevelInf PickALevel(const std::vector<LevelInf>& ordered, int poolSize, const Player& player, Random& random) {
  for (int attempt = 0;; ++attempt) {
    const LevelInf& level = ordered[random.Below(poolSize)];
    bool isRecent = std::ranges::find(player.recentLevels, level.index) != player.recentLevels.end();
    if (!isRecent && (level.aceExposed || !player.isFirstTimePlayingEver)) return level;
    // Without this exit the loop would never end if every deal in the pool were recent. The last
    // draw is then dealt although it doesn't suit.
    if (!Enforce::LessThan(attempt, MAX_DRAWS, "no Freecell deal suits the player")) return level;
  }
}

void OverrideLevel(LevelChoice& choice, std::uint32_t levelNToLoad, int levelCount) {
  if (levelNToLoad < std::uint32_t(levelCount)) {
    Log::Info(fmt::format("Overriding chosenLevel with user-entered levelNToLoad:{}", levelNToLoad));
    choice.level = int(levelNToLoad);
  } else {
    Log::Error(fmt::format("levelNToLoad ({}) exceeds level count:{}", levelNToLoad, levelCount));
  }
}

}  // namespace

int PoolSize(const Player& player, int levelCount) {
  if (player.difficulty != Difficulty::Hard) {
    constexpr double fractions[] = {1, 0.9, 0.8, 0.7};
    levelCount = int(levelCount * fractions[Variant(player, 5)]);
  }
  if (player.solvedDeals == 0 || player.solvedDeals == 1) {
    constexpr double fractions[3][2] = {{1, 1}, {0.8, 0.9}, {0.6, 0.8}};
    // Both reductions multiply: with 1000 deals, variant 1 of both settings and nothing solved, a
    // Medium player gets 1000 * 0.9 = 900 and then 900 * 0.8 = 720.
    levelCount = int(levelCount * fractions[Variant(player, 6)][player.solvedDeals]);
  }
  return levelCount;
}

std::optional<LevelChoice> ChooseLevel(const FreecellLevels& levels, const Player& player, Random& random) {
  int poolSize = PoolSize(player, levels.Count());
  if (poolSize < 1) return {};

  const auto& ordered = levels.LevelsOrdered();
  Draw draw = DrawFor(player, random);
  std::vector<LevelInf> candidates;
  // The draws are independent, so the same deal can be among the candidates more than once.
  for (int i = 0; i < draw.candidates; ++i) candidates.push_back(PickALevel(ordered, poolSize, player, random));
  std::ranges::stable_sort(candidates, {}, &LevelInf::diff);

  LevelChoice choice{candidates[draw.rank].index};
  if (random.Value() < FULLY_RANDOM_CHANCE) choice = {random.Element(candidates).index, true};
  if (player.levelNToLoad) OverrideLevel(choice, *player.levelNToLoad, levels.Count());
  return choice;
}

}  // namespace Freecell
