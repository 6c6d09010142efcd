/*
 * Keeps one list of lines for each pair of game and difficulty, all in the same storage. An update
 * reads the whole list, changes it in memory and writes it back.
 */
#include "foundation/Statistics.h"

#include <algorithm>

#include "engine/base/EnumNames.h"
#include "foundation/Model.h"

namespace {

Model Storage() { return Model("statistics"); }

std::string Field(const std::string& gameId, Difficulty difficulty) {
  return "stats_" + gameId + "_" + EnumName(difficulty);
}

}  // namespace

std::vector<Statistic> Statistics::GetStatistics(const std::string& gameId, Difficulty difficulty) {
  return Storage().TryGet<std::vector<Statistic>>(Field(gameId, difficulty)).value_or(std::vector<Statistic>());
}

void Statistics::SetStatistics(const std::string& gameId, Difficulty difficulty,
                               const std::vector<Statistic>& statistics) {
  Model model = Storage();
  model.Set(Field(gameId, difficulty), statistics);
  model.Save();
}

void Statistics::UpdateStatistics(const std::string& gameId, Difficulty difficulty,
                                  const std::vector<Statistic>& statistics, Place place) {
  std::vector<Statistic> stored = GetStatistics(gameId, difficulty);
  std::size_t top = 0;
  for (const Statistic& statistic : statistics) {
    auto old = std::ranges::find(stored, statistic.key, &Statistic::key);
    if (old != stored.end()) stored.erase(old);
    // `top` counts the lines already placed, so new ones keep their order: a, b, c updated with c,
    // d at the top becomes c, d, a, b. If a key occurs twice in the update, the erase above can
    // leave fewer lines than `top`, hence the minimum.
    stored.insert(place == Place::Top ? stored.begin() + std::min(top++, stored.size()) : stored.end(), statistic);
  }
  SetStatistics(gameId, difficulty, stored);
}
