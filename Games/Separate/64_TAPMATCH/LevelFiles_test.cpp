/*
 * Loads the levels through LevelLoader and checks that each can be won, fits the board and differs
 * enough from the others, and that certain levels suit what is introduced in them. Tests that
 * depend on the icons pass an initializer that deals them; those that look only at the layout pass
 * null.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <tuple>

#include "Games/Separate/64_TAPMATCH/LevelInitializer.h"
#include "Games/Separate/64_TAPMATCH/LevelLoader.h"

// These tests look at the levels that come with the game.
namespace TapMatch {
namespace {

// The first three icons of a chapter are mandatory.
TileSet ChapterIcons() {
  TileSet icons{{1, 2, 3}, {}};
  for (int icon = 4; icon <= Level::ICON_NUMBERS_COUNT; ++icon) icons.otherIconNumbers.push_back(icon);
  return icons;
}

// Counts the cells, from 0 to 4, that have a tile somewhere below, on whichever layer. A tile
// shifted by one cell in x over a single other one has 2; one shifted in both directions has only
// 1.
int SupportedCells(const Tile& tile) {
  int cells = 0;
  for (auto [dx, dy] : {std::pair{0, 0}, {0, 1}, {1, 0}, {1, 1}}) {
    for (const Layer* below = tile.GetLayer()->GetPrevious(); below; below = below->GetPrevious()) {
      if (!below->GetTileAtPosition(tile.X() + dx, tile.Y() + dy)) continue;
      ++cells;
      break;
    }
  }
  return cells;
}

TEST(LevelFiles, EveryLevelCanBeWon) {
  ASSERT_EQ(LevelLoader::Configs().Count(), Chapter::TotalLevelsCount());
  Random random(1);
  for (int number = 1; number <= Chapter::TotalLevelsCount(); ++number) {
    SCOPED_TRACE(number);
    auto initializer = std::make_shared<GameLevelInitializer>(ChapterIcons(), random);
    auto level = LevelLoader::LoadLevel(number, initializer);
    // Tapping the tiles in the reverse order of dealing clears the level.
    auto order = initializer->DealingOrder();
    for (auto tile = order.rbegin(); tile != order.rend(); ++tile) {
      ASSERT_TRUE((*tile)->IsAccessible());
      // Solved tiles are taken out of the tray here, so that they don't take up its slots.
      for (Tile* solved : level->MoveToStack(**tile, LevelStack::WhenFull::Refuse)) level->stack.Remove(*solved);
      // Runs after every tap, as a tray that fills up on the way ends the level with StackIsFull.
      // TriggerFinished keeps the first reason, so a later empty board can't hide it.
      level->CheckFinished();
    }
    ASSERT_TRUE(level->finished);
    EXPECT_EQ(level->finishReason, Level::FinishReason::Success);
  }
}

TEST(LevelFiles, EveryLevelFitsTheBoard) {
  for (int number = 1; number <= Chapter::TotalLevelsCount(); ++number) {
    SCOPED_TRACE(number);
    auto level = LevelLoader::LoadLevel(number, nullptr);
    auto [left, right] = std::ranges::minmax(level->allTiles, {}, &Tile::X);
    auto [bottom, top] = std::ranges::minmax(level->allTiles, {}, &Tile::Y);
    // Positions are left and lower edges, hence one tile less: with x 0 and 16, the tiles cover
    // cells 0 to 17, the full width of 9 tiles.
    EXPECT_LE(right->X() - left->X(), Level::TILE_SIZE * (Level::WIDTH - 1));
    EXPECT_LE(top->Y() - bottom->Y(), Level::TILE_SIZE * (Level::HEIGHT - 1));
    // A tile that leaves the bottom layer is lifted far enough to fly in front of nine layers, but no more.
    EXPECT_LE(level->layers.size(), 9);
    EXPECT_LE(level->levelJson.iconsCount, Level::ICON_NUMBERS_COUNT);
    EXPECT_GE(level->accessibleTiles.size(), 6);
    for (const auto& layer : level->layers) {
      EXPECT_FALSE(layer->allTiles.empty());
      if (layer->index == 0) continue;
      for (const Tile* tile : layer->allTiles) EXPECT_GE(SupportedCells(*tile), 2) << tile->name;
    }
  }
}

// The tutorial of the first level lets the player tap only tiles with icon 1, and expects three.
TEST(LevelFiles, TheFirstLevelOffersOneTripleOfTheFirstIcon) {
  Random random(1);
  for (int start = 0; start < 100; ++start) {
    auto level = LevelLoader::LoadLevel(1, std::make_shared<GameLevelInitializer>(ChapterIcons(), random));
    // Together the two counts mean that all tiles with icon 1 are free from the start.
    EXPECT_EQ(std::ranges::count(level->accessibleTiles, 1, &Tile::iconNumber), 3);
    EXPECT_EQ(std::ranges::count(level->allTiles, 1, &Tile::iconNumber), 3);
  }
}

TEST(LevelFiles, LevelsThatShowAPowerHaveEnoughTiles) {
  for (int number : {5, 9, 12}) EXPECT_GE(LevelLoader::LoadLevel(number, nullptr)->allTiles.size(), 24) << number;
}

TEST(LevelFiles, NoTwoLevelsAreAlike) {
  using Place = std::tuple<int, int, int>;
  std::vector<std::set<Place>> levels;
  for (int number = 1; number <= Chapter::TotalLevelsCount(); ++number) {
    auto level = LevelLoader::LoadLevel(number, nullptr);
    std::set<Place> places;
    for (const Tile* tile : level->allTiles) places.insert({tile->GetLayer()->index, tile->X(), tile->Y()});
    for (std::size_t other = 0; other < levels.size(); ++other) {
      std::vector<Place> common;
      std::ranges::set_intersection(places, levels[other], std::back_inserter(common));
      // Measured against the larger level. With 60 and 80 tiles, 50 common places give 0.625 and
      // pass, while 60 give 0.75 and fail.
      double share = double(common.size()) / double(std::max(places.size(), levels[other].size()));
      EXPECT_LE(share, 0.7) << number << " and " << other + 1;
    }
    levels.push_back(std::move(places));
  }
}

}  // namespace
}  // namespace TapMatch
