/*
 * Checks that level number and loss flag are remembered and that finished levels are counted.
 * Fresh stores and models isolate the first test, while the static progress has to be reset by
 * hand.
 */
#include "Games/Separate/64_TAPMATCH/TapMatchUser.h"

#include <gtest/gtest.h>

#include "Games/Separate/64_TAPMATCH/LevelLoader.h"
#include "foundation/TestStore.h"
#include "shell/playtest/NewModels.h"

namespace TapMatch {
namespace {

TEST(TapMatchUser, RemembersHowFarThePlayerCame) {
  TestStore store;
  NewModels models;
  TapMatchUser& user = TapMatchUser::Instance();
  EXPECT_EQ(user.CurrentLevelNumberUncapped(), 0);
  // No level has started, yet there must be one to play, so 0 is capped to 1.
  EXPECT_EQ(user.CurrentLevelNumberCapped(), 1);
  EXPECT_TRUE(user.IsLockedChapter(2));
  for (int i = 0; i < 11; ++i) user.IncreaseLevelNumber();
  EXPECT_EQ(user.CurrentLevelNumberCapped(), 11);
  EXPECT_EQ(user.CurrentChapterNumber(), 2);
  // The first level of chapter 2 is number 11, so chapter 1 has ten.
  EXPECT_EQ(LevelLoader::LoadLevel(2, 1, nullptr)->number, 11);

  user.hasEverLost = true;
  user.Save();
  // Cleared in memory, so that the true below can come only from the store.
  user.hasEverLost = false;
  user.Load();
  EXPECT_TRUE(user.hasEverLost);
  EXPECT_EQ(user.GetPrefKey("hasEverLost"), "TapMatch.TapMatchUser.hasEverLost");
}

TEST(LevelProgress, CountsHowLevelsEnd) {
  TestStore store;
  auto level = LevelLoader::LoadLevel(1, nullptr);
  // Reset here, as the progress is kept until the program ends.
  LevelProgress& progress = LevelProgress::FindOrInitializeByLevelNumber(level->number) = {};
  // The level still has its initial finish reason, which counts as solved.
  progress.LevelFinished(*level);
  EXPECT_FALSE(LevelProgress::HasLostBefore());
  level->finishReason = Level::FinishReason::StackIsFull;
  progress.LevelFinished(*level);
  EXPECT_TRUE(LevelProgress::HasLostBefore());
  EXPECT_EQ(progress.playedCount, 2);
  EXPECT_EQ(progress.solvedCount, 1);
}

}  // namespace
}  // namespace TapMatch
