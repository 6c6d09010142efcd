/*
 * Checks level packs by writing them into a temporary data folder and loading them as the app
 * does. OwnData redirects the app to this folder and Snake makes small levels to store there. Some
 * tests look at single bytes, which fixes the format and not just the agreement of writer and
 * reader. The rest covers how a level index and stored settings lead to a level and a pack.
 */
#include "Games/Separate/92_FLOW/FlowLevel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Games/Separate/92_FLOW/FlowPackChoice.h"
#include "engine/base/Resources.h"
#include "foundation/ResourceLoading.h"
#include "foundation/TestStore.h"
#include "toolkit/LevelCycle.h"

namespace {

// Makes the app load its data from a temporary folder as long as this object exists.
class OwnData {
 public:
  OwnData() { Resources::SetFolder(folder); }
  ~OwnData() {
    // The app gets its own folder back first, and then the temporary one can go.
    Resources::SetFolder(before);
    std::filesystem::remove_all(folder);
  }

  const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "flow_data";

 private:
  // Members are initialised before the body of the constructor runs, so this still gets the folder
  // that was set before.
  std::filesystem::path before = Resources::Folder();
};

// A level with a single line, which winds through all rows.
FlowLevel Snake(int width, int height) {
  FlowLevel level{Grid2D<int>(width, height), 9, 1, 4, {1, 2, 3}, {4, 5, 6}, true};
  for (auto [cell, x, y] : level.grid) level.grid.Set(x, y, FlowLevel::PATH);
  level.grid.Set(0, 0, 0);
  // Even rows run to the right and odd ones to the left. With five rows the line ends at the
  // right, with four at the left.
  level.grid.Set(height % 2 ? width - 1 : 0, height - 1, 0);
  return level;
}

TEST(FlowLevel, ComesBackFromAPack) {
  OwnData data;
  FlowLevel::SaveLevels(data.folder / "92_FLOW/levels_easy_alt_1", {Snake(5, 5), Snake(5, 4)});
  std::string bytes = Utils::LoadResource("92_FLOW/levels_easy_alt_1");
  // The count, then for each level 36 bytes of numbers and its 25 or 20 cells.
  ASSERT_EQ(bytes.size(), 4 + 36 + 25 + 36 + 20);
  // The length is given because the text contains zero bytes. It covers the count, width, height,
  // nPieces, id and the first byte of the difficulty, octal 11 for 9.
  EXPECT_EQ(bytes.substr(0, 12), std::string("\2\0\0\0\5\5\1\4\0\0\0\11", 12));

  auto levels = FlowLevel::LoadLevels(Difficulty::Easy, 2, true, 1);
  ASSERT_EQ(levels.size(), 2u);
  EXPECT_EQ(levels[1].grid, Snake(5, 4).grid);
  EXPECT_EQ(levels[1].ToString(),
            "id:4, diff:9, nPieces:1, dim:5x4, nodes:[1,2,3], totalNodes:[4,5,6]\nAaaaa\naaaaa\naaaaa\nAaaaa");
}

TEST(FlowLevel, TakesAnyMarkOfAnOtherSetAndNoCutPack) {
  OwnData data;
  auto file = data.folder / "92_FLOW/levels_medium_-2";
  FlowLevel::SaveLevels(file, {Snake(5, 5)});
  std::string bytes = Utils::LoadResource("92_FLOW/levels_medium_-2");
  // isAlt follows the count with 4 bytes, three single bytes and two numbers of 4 bytes, so it is
  // at 15.
  bytes[15] = 7;
  Utils::SaveToBrotliFile(file, bytes);
  EXPECT_TRUE(FlowLevel::LoadLevels(Difficulty::Medium, -2, true, 1).at(0).isAlt);
  Utils::SaveToBrotliFile(file, bytes.substr(0, bytes.size() - 1));
  EXPECT_THROW(FlowLevel::LoadLevels(Difficulty::Medium, -2), std::exception);
  EXPECT_THROW(FlowLevel::LoadLevels(Difficulty::Hard, 0), std::exception);
}

TEST(LevelIndex, RepeatsTheLaterLevelsPastTheEnd) {
  EXPECT_EQ(LevelIndex(600, 1000), 600);
  // The last 250 levels repeat here: 600 is 80 past the end, and 520 - 250 + 80 = 350.
  EXPECT_EQ(LevelIndex(600, 520), 350);
  EXPECT_EQ(LevelIndex(749, 500), 499);
  EXPECT_EQ(LevelIndex(750, 500), 250);
  EXPECT_EQ(LevelIndex(499, 300), 199);  // too short a list still gives a level
  EXPECT_EQ(LevelIndex(-3, 300), 0);
}

TEST(FlowPackChoice, FollowsTheStoredSettings) {
  TestStore store;
  FlowPackChoice choice;
  EXPECT_EQ(choice.DifficultyCurve(3, 0), 3);
  EXPECT_EQ(choice.DifficultyCurve({}, 0), -2);
  EXPECT_EQ(choice.DifficultyCurve({}, 4), 2);
  EXPECT_EQ(FlowPackChoice::AltEasySet({}), std::nullopt);
  EXPECT_EQ(FlowPackChoice::AltEasySet(0), std::nullopt);
  EXPECT_EQ(FlowPackChoice::AltEasySet(2), 1);
  EXPECT_THAT(store.lines, testing::IsEmpty());
}

TEST(FlowPackChoice, ReportsABadSettingOnce) {
  TestStore store;
  FlowPackChoice choice;
  EXPECT_EQ(choice.DifficultyCurve(7, 0), 1);
  // The second call gives the same curve but adds no line to the log.
  EXPECT_EQ(choice.DifficultyCurve(7, 0), 1);
  EXPECT_THAT(store.lines, testing::ElementsAre(testing::HasSubstr("Unexpected abValue at index 0 in Flow: 7")));
}

}  // namespace
