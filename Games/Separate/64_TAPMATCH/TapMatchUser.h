#pragma once

#include <vector>

#include "Games/Separate/64_TAPMATCH/Level.h"
#include "foundation/ModelBase.h"

namespace TapMatch {

// What the game stores about its player.
class TapMatchUser : public ModelBase {
 public:
  static constexpr const char* GAME_ID = "64_TAPMATCH";

  static TapMatchUser& Instance();

  void Load() override;
  void Save() override;

  // How far the player has come; 0 until the first level has started.
  int CurrentLevelNumberUncapped() const;
  // The level to play.
  int CurrentLevelNumberCapped() const;
  int CurrentChapterNumber() const;
  bool IsLockedChapter(int chapterNumber) const { return CurrentChapterNumber() < chapterNumber; }
  void IncreaseLevelNumber();

  bool hasEverLost = false;

 private:
  TapMatchUser();
};

// How often a level was played, won and lost since the app started.
class LevelProgress {
 public:
  static LevelProgress& FindOrInitializeByLevelNumber(int levelNumber);
  // The progress of all levels up to the one to play.
  static std::vector<LevelProgress*> FindAll();
  static bool HasLostBefore();

  void LevelFinished(const Level& level);

  int levelNumber = 0;
  int startedCount = 0, playedCount = 0, solvedCount = 0, lostCount = 0;
};

}  // namespace TapMatch
