#pragma once

#include <string>
#include <vector>

#include "foundation/Model.h"

// What a solitaire remembers of the numbered deals that its player had. It is kept between runs of the app.
class PlayedDeals {
 public:
  // So many deals don't come again soon.
  static constexpr int MEMORY = 50;

  // `game` names the stored values.
  explicit PlayedDeals(std::string game);

  // Before the first deal ever.
  bool IsFirstTimePlayingEver() const { return isFirstTimePlayingEver; }
  // Oldest first.
  const std::vector<int>& RecentLevels() const { return recentLevels; }
  // False when the deal is among the recent ones already.
  bool Remember(int level);

  // Games without a win since the last one.
  int LevelsSinceSuccess() const { return levelsSinceSuccess; }
  void UpdateLevelsSinceSuccess(int count);

 private:
  Model model;
  std::vector<int> recentLevels;
  int levelsSinceSuccess;
  bool isFirstTimePlayingEver;
};
