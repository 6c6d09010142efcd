#include "Games/Separate/93_FREECELL/FreecellLevelChoice.h"

#include <algorithm>

#include "foundation/Enforce.h"

namespace Freecell {
namespace {

constexpr int MAX_DRAWS = 200;
constexpr float FULLY_RANDOM_CHANCE = 0.1f;

struct Draw {
  int candidates;
  // Which of the candidates is dealt, counted from the easiest.
  int rank;
};

Draw DrawFor(const Player& player, Random& random) {
  auto setting = [&](int index) { return player.abSettings[index].value_or(0); };
  Draw draw{4, int(player.difficulty)};
  switch (player.difficulty) {
    case Difficulty::Easy:
      draw.candidates += setting(1) == 1;
      break;
    case Difficulty::Medium: {
      constexpr int extra[] = {0, 1, 0, 1, 2};
      draw.candidates += extra[std::clamp(setting(2), 0, 4)];
      if (setting(2) == 2 || setting(2) == 3) draw.rank = 0;
      break;
    }
    case Difficulty::Hard:
      draw.candidates = 3;
      if (int variant = setting(3); variant > 0) draw.candidates += random.Value() < (variant == 1 ? 0.5f : 0.75f);
      break;
    default:
      Enforce::Fail("Unexpected difficulty");
      draw = {3, 1};
  }
  // More to choose from makes the chosen one easier for a player who struggles.
  if (player.levelsSinceSuccess > 2 && setting(0) > 0) {
    draw.candidates += 1 + int(setting(0) == 2 && player.levelsSinceSuccess > 3);
  }
  return draw;
}

LevelInf PickALevel(const std::vector<LevelInf>& ordered, int poolSize, const Player& player, Random& random) {
  for (int attempt = 0;; ++attempt) {
    const LevelInf& level = ordered[random.Below(poolSize)];
    bool isRecent = std::ranges::find(player.recentLevels, level.index) != player.recentLevels.end();
    if (!isRecent && (level.aceExposed || !player.isFirstTimePlayingEver)) return level;
    if (!Enforce::LessThan(attempt, MAX_DRAWS, "no Freecell deal suits the player")) return level;
  }
}

}  // namespace

int PoolSize(const Player& player, int levelCount) {
  auto setting = [&](int index) { return player.abSettings[index].value_or(0); };
  if (player.difficulty != Difficulty::Hard) {
    constexpr double fractions[] = {1, 0.9, 0.8, 0.7};
    levelCount = int(levelCount * fractions[std::clamp(setting(5), 0, 3)]);
  }
  if (player.solvedDeals < 2) {
    constexpr double fractions[3][2] = {{1, 1}, {0.8, 0.9}, {0.6, 0.8}};
    levelCount = int(levelCount * fractions[std::clamp(setting(6), 0, 2)][player.solvedDeals]);
  }
  return levelCount;
}

std::optional<LevelChoice> ChooseLevel(const FreecellLevels& levels, const Player& player, Random& random) {
  int poolSize = PoolSize(player, levels.Count());
  if (poolSize < 1) return {};

  auto ordered = levels.Ordered();
  Draw draw = DrawFor(player, random);
  std::vector<LevelInf> candidates;
  for (int i = 0; i < draw.candidates; ++i) candidates.push_back(PickALevel(ordered, poolSize, player, random));
  std::ranges::stable_sort(candidates, {}, &LevelInf::diff);

  if (random.Value() < FULLY_RANDOM_CHANCE) return LevelChoice{random.Element(candidates).index, true};
  return LevelChoice{candidates[draw.rank].index, false};
}

}  // namespace Freecell
