/*
 * Checks how powers are granted and used up, and which tiles "complete" chooses on a small board.
 * The powers outlive a test, so amounts are read through StoredAmounts, which loads them from the
 * store first.
 */
#include "Games/Separate/64_TAPMATCH/Power.h"

#include <gtest/gtest.h>

#include "Games/Separate/64_TAPMATCH/LevelLoader.h"
#include "foundation/TestStore.h"

namespace TapMatch {
namespace {

std::vector<int> StoredAmounts() {
  std::vector<int> amounts;
  for (Power& power : Power::FindAll()) {
    power.Load();
    amounts.push_back(power.Amount());
  }
  return amounts;
}

TEST(Power, TheDifficultyGrantsOneOfSomeAndTakesTheOthersAway) {
  TestStore store;
  EXPECT_EQ(StoredAmounts(), (std::vector{0, 0, 0}));
  Power::GrantFor(Difficulty::Easy);
  EXPECT_EQ(StoredAmounts(), (std::vector{1, 1, 1}));
  for (Power& power : Power::FindAll()) power.Increase();
  // Each power has 2 by now. Hard keeps the 2 of the first and empties the others; Medium then
  // gives the second a single use again.
  Power::GrantFor(Difficulty::Hard);
  EXPECT_EQ(StoredAmounts(), (std::vector{2, 0, 0}));
  Power::GrantFor(Difficulty::Medium);
  EXPECT_EQ(StoredAmounts(), (std::vector{2, 1, 0}));

  Power& complete = Power::FindByType(Power::Type::Complete);
  // The free use leaves the amount at 1, the paid one takes it to 0, and the refused one changes
  // nothing, so usedCount ends at 2.
  complete.Use(Power::Cost::Free);
  complete.Use(Power::Cost::OneUse);
  EXPECT_THROW(complete.Use(Power::Cost::OneUse), std::logic_error);
  EXPECT_EQ(StoredAmounts(), (std::vector{2, 0, 0}));
  EXPECT_EQ(complete.GetPrefKey("usedCount"), "TapMatch.Power.complete.usedCount");
  EXPECT_EQ(complete.GetPrefInt("usedCount", 0), 2);
}

TEST(Power, CompleteFillsTheLargestUnsolvedGroupWithFreeTilesFirst) {
  LevelJson json;
  json.layers = {{{"t2 t1 t1 t1 t2 t2 t3 t3 t2"}}, {{"t3"}}};
  auto level = LevelLoader::LoadLevel(json, nullptr);
  // A tile's X is twice its column, hence the doubling here and the halving below.
  auto take = [&](int column) { level->MoveToStack(*level->GetTileAtPosition(2 * column, 20), {}); };
  auto pulledColumns = [&] {
    std::vector<int> columns;
    for (const Tile* tile : TilesToComplete(*level)) columns.push_back(tile->X() / 2);
    return columns;
  };

  EXPECT_EQ(pulledColumns().size(), 3u);
  // The solved triple is still in the tray.
  for (int column : {1, 2, 3, 4}) take(column);
  // One t2 is in the tray, so two are missing. The t2 in column 0 lies under the t3 of the second
  // layer and loses to the free ones.
  EXPECT_EQ(pulledColumns(), (std::vector{5, 8}));
  for (int column : {6, 5}) take(column);
  EXPECT_EQ(pulledColumns(), (std::vector{8}));
}

}  // namespace
}  // namespace TapMatch
