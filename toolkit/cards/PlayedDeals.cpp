/*
 * Loads the stored values once, in the constructor. After that, each change goes to both the
 * members and the model, which is saved at once.
 */
#include "toolkit/cards/PlayedDeals.h"

#include <algorithm>

namespace {

constexpr const char* RECENT_LEVELS = "recentLevels";
constexpr const char* LEVELS_SINCE_SUCCESS = "levelsSinceSuccess";

}  // namespace

PlayedDeals::PlayedDeals(std::string game) : model(std::move(game)) {
  auto stored = model.TryGet<std::vector<int>>(RECENT_LEVELS);
  isFirstTimePlayingEver = !stored;
  recentLevels = std::move(stored).value_or(std::vector<int>());
  levelsSinceSuccess = model.TryGet<int>(LEVELS_SINCE_SUCCESS).value_or(0);
}

bool PlayedDeals::Remember(int level) {
  isFirstTimePlayingEver = false;
  // A repeated deal keeps its old position and pushes nothing out. Only a new one can make the
  // list too long, and then the oldest is dropped.
  bool isNew = std::ranges::find(recentLevels, level) == recentLevels.end();
  if (isNew) recentLevels.push_back(level);
  if (int(recentLevels.size()) > MEMORY) recentLevels.erase(recentLevels.begin());
  model.Set(RECENT_LEVELS, recentLevels);
  model.Save();
  return isNew;
}

void PlayedDeals::UpdateLevelsSinceSuccess(int count) {
  levelsSinceSuccess = count;
  model.Set(LEVELS_SINCE_SUCCESS, count);
  model.Save();
}
