/*
 * Checks board, tray, level index, row format and dealing on small levels built from text, without
 * level files. Build makes a board whose icons come from the text, and Tap plays a tile and clears
 * a solved triple at once, where AddTileAndSolve alone would leave it in the tray. The tests of
 * dealing play whole or partial games with seeded Random objects, so a failing seed can be
 * repeated.
 */
#include "Games/Separate/64_TAPMATCH/Level.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>

#include "Games/Separate/64_TAPMATCH/LevelInitializer.h"
#include "Games/Separate/64_TAPMATCH/LevelLoader.h"

namespace TapMatch {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Property;
using testing::ThrowsMessage;

std::unique_ptr<Level> Build(std::vector<LayerJson> layers) {
  // The null initializer leaves the icons as written, and 0 where a word has no number.
  return LevelLoader::LoadLevel(LevelJson{.layers = std::move(layers)}, nullptr);
}

// Taps a tile, and removes the triple that it solves.
void Tap(Tile& tile) {
  Level& level = tile.level;
  for (Tile* solved : level.MoveToStack(tile, LevelStack::WhenFull::Refuse)) level.stack.Remove(*solved);
}

TEST(Level, ATileIsFreeWhenNothingLiesOnIt) {
  // The first tile is half covered. The second is hidden by two tiles of the same layer. The third is covered by tiles
  // of different layers, which doesn't count as hidden.
  auto level = Build({{{"t _ t _ t"}}, {{"10t 10t 10t _ 10t"}}, {{"_ _ _ 10t"}}});
  auto tile = [&](int x) { return level->layers[0]->GetTileAtPosition(x, 20); };
  EXPECT_FALSE(tile(0)->IsAccessible());
  EXPECT_FALSE(tile(0)->IsFullyCovered());
  EXPECT_TRUE(tile(4)->IsFullyCovered());
  EXPECT_FALSE(tile(8)->IsAccessible());
  EXPECT_FALSE(tile(8)->IsFullyCovered());

  int updates = 0;
  tile(4)->OnUpdated = [&] { ++updates; };
  Tile* cover = level->GetTileAtPosition(3, 20);
  // Takes the tile off its layer without telling the level, which IsAccessible has to notice. It
  // is put back below so that it can be tapped.
  cover->SetLayer(nullptr);
  EXPECT_THAT([&] { tile(4)->IsAccessible(); }, ThrowsMessage<std::logic_error>("next layer is invalid!"));
  cover->SetLayer(level->layers[1].get());
  Tap(*cover);
  EXPECT_FALSE(tile(4)->IsFullyCovered());
  // The count has been running since before the SetLayer calls, so the whole sequence may raise
  // OnUpdated just once.
  EXPECT_EQ(updates, 1);

  cover->PutBack(1);
  EXPECT_TRUE(tile(4)->IsFullyCovered());
  // The tile returns to the end of the list, not to its former place.
  EXPECT_EQ(level->allTiles.back(), cover);
}

TEST(Level, TilesHaveToFit) {
  Level level;
  Layer& layer = level.GetFirstEmptyLayer();
  auto place = [&](int x, int y) {
    Tile& tile = level.NewTile();
    tile.name = "tile" + std::to_string(x);
    tile.SetX(x);
    tile.SetY(y);
    tile.SetLayer(&layer);
  };
  // These are the highest x and y that fit, as 23 and 27 are refused below. The tile takes the
  // cells 22 to 23 and 26 to 27, so the one tried at 21, 25 meets it in the single cell 22/26.
  EXPECT_NO_THROW(place(22, 26));
  EXPECT_THAT([&] { place(23, 0); }, ThrowsMessage<std::logic_error>("Invalid tile position: layer:0  x:23  y:0"));
  EXPECT_ANY_THROW(place(-4, 0));
  EXPECT_ANY_THROW(place(0, 27));
  EXPECT_THAT([&] { place(21, 25); }, ThrowsMessage<std::logic_error>(
                                          "Layer 0 already has a tile at 22/26: tile22 (tile21 wants to go there)"));
  // The cells that the refused tile had taken are free again.
  EXPECT_TRUE(layer.IsAreaEmpty(21, 25, 1, 2));
  EXPECT_THAT([&] { level.allTiles.emplace_back(&level.NewTile())->SetLayer(&layer); },
              ThrowsMessage<std::logic_error>("Cannot add tile without name to layer!"));
  EXPECT_EQ(level.GetFirstEmptyLayer().index, 1);
}

TEST(Level, FinishesOnceUntilItIsContinued) {
  std::vector<Level::FinishReason> reasons;
  // OnFinished is shared by all levels and the callback refers to a local vector, so it has to be
  // removed before the test ends.
  int subscription = Level::OnFinished.Add([&](Level* level) { reasons.push_back(level->finishReason); });
  Level level;
  // A level without tiles counts as won. The first trigger after that is ignored because the level
  // is already finished, and Continue lets the same call work again.
  level.CheckFinished();
  level.TriggerFinished(Level::FinishReason::StackIsFull);
  level.Continue();
  level.TriggerFinished(Level::FinishReason::StackIsFull);
  Level::OnFinished.Remove(subscription);
  EXPECT_THAT(reasons, ElementsAre(Level::FinishReason::Success, Level::FinishReason::StackIsFull));
  EXPECT_EQ(level.continuedCount, 1);
}

class LevelStackTest : public testing::Test {
 protected:
  Tile& Add(int icon, LevelStack::WhenFull whenFull = LevelStack::WhenFull::Refuse) {
    Tile& tile = level.NewTile();
    tile.iconNumber = icon;
    // The tile goes straight to the tray, past the board, so no layout is needed. If the call
    // throws, solved keeps the result of the one before.
    solved = level.stack.AddTileAndSolve(tile, 0, whenFull);
    return tile;
  }
  std::vector<int> Icons() const {
    std::vector<int> icons;
    for (const Tile* tile : level.stack.Tiles()) icons.push_back(tile->iconNumber);
    return icons;
  }

  Level level;
  std::vector<Tile*> solved;
};

TEST_F(LevelStackTest, KeepsEqualTilesTogetherAndSolvesThree) {
  for (int icon : {1, 2, 1}) Add(icon);
  EXPECT_THAT(Icons(), ElementsAre(1, 1, 2));
  EXPECT_THAT(solved, IsEmpty());
  Add(1);
  EXPECT_EQ(solved.size(), 3);
  // The solved ones stay until their animation ends, and a new one joins them.
  Add(1);
  // Three of the four 1s are solved already, so only the new one counts towards the next triple.
  EXPECT_THAT(Icons(), ElementsAre(1, 1, 1, 1, 2));
  EXPECT_THAT(solved, IsEmpty());
}

TEST_F(LevelStackTest, IsFullWithSevenUnsolvedTiles) {
  for (int icon = 1; icon <= 7; ++icon) Add(icon);
  EXPECT_TRUE(level.stack.IsFull());
  // The refused tile must leave no entry behind, or the first of the two accepted tiles would
  // complete the triple and the second would solve nothing.
  EXPECT_THAT([&] { Add(1); }, ThrowsMessage<std::logic_error>("Stack is full!"));
  Add(1, LevelStack::WhenFull::Accept);
  Add(1, LevelStack::WhenFull::Accept);
  EXPECT_EQ(solved.size(), 3);
  // Nine entries less three solved ones leave six.
  EXPECT_FALSE(level.stack.IsFull());
}

TEST_F(LevelStackTest, GivesBackWhatArrivedLast) {
  Add(1), Add(2);
  Tile& last = Add(1);
  Tile& flying = Add(3);
  flying.stacking = true;
  // The arrivals 1, 2, 1, 3 lie in the slots as 1, 1, 2, 3. The 3 is skipped because it is still
  // moving, so the second 1 comes out, although it is in neither the last slot nor the one before.
  EXPECT_EQ(level.stack.RemoveLastEntry()->tile, &last);
  EXPECT_EQ(level.TilesLeft(), 4) << "also while it flies back";
  EXPECT_THAT(Icons(), ElementsAre(1, 2, 3));
  for (Tile* tile : level.stack.Tiles()) tile->stacking = true;
  // With every tile moving there is nothing to take out, yet the tray isn't empty, because moving
  // tiles are still unsolved.
  EXPECT_FALSE(level.stack.RemoveLastEntry());
  EXPECT_FALSE(level.stack.IsEmpty());
}

TEST(LevelLoader, ReadsRows) {
  auto level = Build({{{"t t _ t", "_ _ 01t12 s"}}});
  std::vector<std::string> tiles;
  for (const Tile* tile : level->allTiles) tiles.push_back(tile->ToString());
  // The top row has y 10 and so Y 20. The second row lies at 18, and "01" lifts one of its tiles
  // to 19. Column 3 becomes X 6.
  EXPECT_THAT(tiles, ElementsAre("Tile_L0_Y20_X0:Tile(0)", "Tile_L0_Y20_X2:Tile(0)", "Tile_L0_Y20_X6:Tile(0)",
                                 "Tile_L0_Y19_X4:Tile(12)", "Tile_L0_Y18_X6:Tile(0)"));
  EXPECT_EQ(level->levelJson.iconsCount, 20);

  // Rows with a blank at an end fail in ParseToken, while a digit passes there as a kind and is
  // refused by TileFactory. "123" is read as shift 1, 2 and kind 3.
  std::pair<const char*, const char*> wrong[] = {{" t", "Wrong tile format: "},  {"t ", "Wrong tile format: "},
                                                 {"", "Wrong tile format: "},    {"t -", "Wrong tile format: -"},
                                                 {"5", "Unknown shortType: 5"},  {"55", "Unknown shortType: 5"},
                                                 {"123", "Unknown shortType: 3"}};
  for (auto [row, message] : wrong) {
    EXPECT_THAT([text = row] { Build({{{text}}}); }, ThrowsMessage<std::invalid_argument>(message)) << row;
  }
}

TEST(LevelConfigs, NumbersLevelsThroughAllChapters) {
  LevelsJson index{{{"Chapter02", 1, "e"},
                    {"Chapter01", 4, "d"},
                    {"Chapter01", 1, "x"},
                    {"Chapter01", 1, "a"},
                    {"Chapter01", 2, "b"},
                    {"Chapter1", 3, "no"},
                    {"Chapter001", 3, "no"},
                    {"Chapter14", 1, "extra"},
                    {"Chapter01", 0, "no"}}};
  LevelConfigs configs(index);
  std::string paths;
  for (int number = 1; number <= configs.Count(); ++number) paths += configs.GetLevelPath(number);
  // "a" wins over "x", which claims the same place. The gap at position 3 takes no number, so "d"
  // is number 3 and "e" number 4, though the tracking name of "d" keeps position 4. Chapter names
  // without exactly two digits and position 0 are dropped. "extra" gets no number, but its chapter
  // can still be looked up.
  EXPECT_EQ(paths, "abde");
  EXPECT_EQ(configs.GetLevelNumber("e"), 4);
  EXPECT_EQ(configs.GetLevelNumber("extra"), 0);
  EXPECT_EQ(configs.GetTrackingName("d"), "01-04");
  EXPECT_EQ(configs.GetChapterNumber("extra"), 14);
  EXPECT_THAT([&] { configs.GetLevelPath(5); }, ThrowsMessage<std::out_of_range>("Invalid level number: 5"));

  // Surplus levels of a chapter get no number.
  LevelsJson full;
  for (int position = 1; position <= 12; ++position) {
    full.levels.push_back({"Chapter01", position, "a" + std::to_string(position)});
  }
  // Twelve levels leave no free place in the only chapter.
  EXPECT_FALSE(LevelConfigs(full).FindOrInitializeFirstAvailable());
  full.levels.push_back({"Chapter02", 1, "b"});
  // Ten of the twelve are numbered, so the next chapter starts at 11.
  EXPECT_EQ(LevelConfigs(full).GetLevelNumber("b"), 11);
}

TEST(LevelConfigs, CanBeArranged) {
  LevelConfigs configs({{{"Chapter02", 1, "d"}, {"Chapter01", 1, "a"}, {"Chapter01", 3, "b"}}});
  std::string changes;
  configs.OnChanged.Add([&](const std::string& path) { changes += path; });
  auto order = [&] {
    std::string text;
    for (const LevelsLevelJson& level : configs.ToJson().levels) {
      text += level.path + std::to_string(level.position) + " ";
    }
    return text;
  };
  // ToJson closes gaps: "b" comes in at position 3 and goes out at 2.
  EXPECT_EQ(order(), "a1 b2 d1 ");
  // The first chapter has a gap too, but the second chapter was added before it.
  EXPECT_EQ(configs.FindOrInitializeFirstAvailable()->TrackingId(), "02-02");

  configs.InsertAtPosition(1, 1, "c");
  EXPECT_EQ(order(), "c1 a2 b3 d1 ");
  EXPECT_EQ(std::exchange(changes, ""), "abc");
  // Moves "c" from 1 to 3, in front of "b". Then "a" leaves for the second chapter, where it
  // replaces "d", and closing the gap gives c1 b2 a1.
  configs.InsertAtPosition(1, 3, "c");
  EXPECT_EQ(configs.FindByPath("c")->position, 3);
  configs.ReplaceAtPosition(2, 1, "a");
  EXPECT_EQ(order(), "c1 b2 a1 ");
  configs.Remove("c");
  EXPECT_EQ(order(), "b1 a1 ");

  // Asked before "b" goes, as the second answer has to match this one even though "a" is then the
  // only level left.
  EXPECT_EQ(configs.GetLevelNumber("a"), 2);
  configs.Remove("b");
  EXPECT_EQ(configs.GetLevelNumber("a"), 2) << "numbers don't change under the game";
}

TEST(Chapter, TheGameGoesOnAfterTheLastLevel) {
  EXPECT_EQ(Chapter::TotalLevelsCount(), 520);
  // After 520 the numbers 51 to 520 come round again, 470 at a time: 990 is 520 + 470, and 1461 is
  // 51 + 3 * 470.
  std::pair<int, int> expected[] = {{0, 1},    {1, 1},     {520, 520}, {521, 51},
                                    {522, 52}, {990, 520}, {991, 51},  {1461, 51}};
  for (auto [uncapped, capped] : expected) EXPECT_EQ(Chapter::CappedLevelNumber(uncapped), capped) << uncapped;
}

// Icons(4, 16) gives the mandatory icons 1 to 4 and the others 5 to 20.
TileSet Icons(int mandatory, int others) {
  TileSet set;
  for (int icon = 1; icon <= mandatory; ++icon) set.mandatoryIconNumbers.push_back(icon);
  for (int icon = 1; icon <= others; ++icon) set.otherIconNumbers.push_back(mandatory + icon);
  return set;
}

std::map<int, int> CountIcons(const std::vector<Tile*>& tiles) {
  std::map<int, int> counts;
  for (const Tile* tile : tiles) ++counts[tile->iconNumber];
  return counts;
}

// 24 + 15 + 8 + 4 tiles make 51, which is 17 triples; a total that 3 doesn't divide would make the
// dealing throw. The leading "_" rows keep the rows after them at the right height.
const std::vector<LayerJson> PYRAMID{{{"t t t t t t", "t t t t t t", "t t t t t t", "t t t t t t"}},
                                     {{"_", "11t 11t 11t 11t 11t", "11t 11t 11t 11t 11t", "11t 11t 11t 11t 11t"}},
                                     {{"_", "_ t t t t", "_ t t t t"}},
                                     {{"_", "_", "_ 11t 11t 11t", "_ _ 10t"}}};

TEST(LevelInitializer, DealsTriplesThatCanBeCleared) {
  for (int seed = 0; seed < 50; ++seed) {
    Random random(seed);
    auto initializer = std::make_shared<GameLevelInitializer>(Icons(4, 16), random);
    // The wanted number of icons runs from 4 to 20, so it falls on both sides of the 17 triples.
    auto level = LevelLoader::LoadLevel(LevelJson{.iconsCount = 4 + seed % 17, .layers = PYRAMID}, initializer);
    for (auto [icon, count] : CountIcons(level->allTiles)) EXPECT_EQ(count % 3, 0) << icon;

    auto order = initializer->DealingOrder();
    // Each tile has to be free when its turn comes, and Tap throws if the tray is full, so
    // reaching the end shows that seven slots were enough.
    for (auto tile = order.rbegin(); tile != order.rend(); ++tile) {
      ASSERT_TRUE((*tile)->IsAccessible());
      Tap(**tile);
      level->CheckFinished();
    }
    EXPECT_TRUE(level->finished);
    EXPECT_EQ(level->finishReason, Level::FinishReason::Success);
  }
}

TEST(LevelLoader, RefusesALevelWithoutTiles) {
  // No layers, no rows and a row of empty cells all end at the same check in LoadLevel.
  for (const char* text : {R"({"layers":[]})", R"({"layers":[{"rows":[]}]})", R"({"layers":[{"rows":["_ _ _"]}]})"}) {
    EXPECT_ANY_THROW(LevelLoader::LoadLevel(LevelLoader::LoadLevelJsonString(text), nullptr)) << text;
  }
}

TEST(LevelInitializer, ChoosesMandatoryIconsFirst) {
  Random random(1);
  LevelJson nine{.iconsCount = 20, .layers = {{{"t t t", "t t t", "t t t"}}}};
  auto level = LevelLoader::LoadLevel(nine, std::make_shared<GameLevelInitializer>(Icons(4, 16), random));
  for (auto [icon, count] : CountIcons(level->allTiles)) {
    // The four mandatory icons are more than enough for three triples, so none of 5 to 20 may
    // appear, although 20 icons are wanted.
    EXPECT_LE(icon, 4);
    EXPECT_EQ(count, 3);
  }
  // Four tiles can't be divided into triples.
  EXPECT_ANY_THROW(LevelLoader::LoadLevel(LevelJson{.layers = {{{"t t t t"}}}},
                                          std::make_shared<GameLevelInitializer>(Icons(4, 16), random)));
}

TEST(LevelInitializer, ReshufflesToWhatLiesInTheTray) {
  for (int seed = 0; seed < 50; ++seed) {
    Random random(seed);
    auto level = LevelLoader::LoadLevel(LevelJson{.iconsCount = 9, .layers = PYRAMID},
                                        std::make_shared<GameLevelInitializer>(Icons(0, 20), random));
    // Tap clears triples, so the five tiles left in the tray belong to incomplete ones, which
    // Reshuffle has to complete from the board.
    while (level->stack.UnsolvedTiles().size() < 5) {
      Tap(*random.Element(level->accessibleTiles));
    }
    auto tray = level->stack.UnsolvedTiles();
    auto before = CountIcons(tray);
    level->levelInitializer->Reshuffle();
    // The vector holds pointers, so this reads the icons afresh and would show if Reshuffle had
    // changed a tile in the tray.
    EXPECT_EQ(CountIcons(tray), before);
    auto all = level->allTiles;
    // Tapped tiles are no longer in allTiles, and without them the counts of the board alone
    // needn't be multiples of 3.
    all.insert(all.end(), tray.begin(), tray.end());
    for (auto [icon, count] : CountIcons(all)) EXPECT_EQ(count % 3, 0) << icon;
  }
}

}  // namespace
}  // namespace TapMatch
