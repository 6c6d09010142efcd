#pragma once

#include <string>
#include <vector>

#include "foundation/Model.h"

// Remembers which numbered deals the player of a solitaire has had. This is stored between runs of the app.
class PlayedDeals {
 public:
  // The number of recent deals that are remembered, so that they are not dealt again soon.
  static constexpr int MEMORY = 50;

  // The values are stored under the name `game`.
  explicit PlayedDeals(std::string game);

  // True until the first deal of all is remembered.
  bool IsFirstTimePlayingEver() const { return isFirstTimePlayingEver; }
  // Oldest first.
  const std::vector<int>& RecentLevels() const { return recentLevels; }
  // Returns false if the deal is already among the recent ones.
  bool Remember(int level);

  // The number of games since the last win. A game that was hardly played does not count.
  int LevelsSinceSuccess() const { return levelsSinceSuccess; }
  void UpdateLevelsSinceSuccess(int count);

 private:
  Model model;
  std::vector<int> recentLevels;
  int levelsSinceSuccess;
  bool isFirstTimePlayingEver;
};
