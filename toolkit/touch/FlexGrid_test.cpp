/*
 * Checks how a grid grows from a single tile, shrinks, is walked and finds neighbours. AddGrid
 * builds the smallest scene that FlexGrid can copy from, and SetNumTiles then brings it to the
 * size a test needs. Positions reduces a walk to its coordinates, so that its order can be
 * compared.
 */
#include "toolkit/touch/FlexGrid.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/World.h"

namespace {

struct Tile : Component {};

using testing::ElementsAre;

class FlexGridTest : public testing::Test {
 protected:
  void TearDown() override { World::Get().Clear(); }

  // One row with one tile, from which a grid of 700 x 700 grows.
  FlexGrid<Tile>& AddGrid() {
    SceneObject& object = World::Get().AddObject("grid");
    object.Add<RectPlace>(Placement{.size = {700, 700}});
    object.Add<ColumnLayout>(LineSettings{.width = Share::Equal, .height = Share::Equal});
    SceneObject& row = AddElement(object, "row", {});
    row.Add<RowLayout>(LineSettings{.width = Share::Equal, .height = Share::Equal});
    AddElement(row, "tile", {}).Add<Tile>();
    // Must be added last, as its OnCreate looks for the rows and tiles that already exist.
    return object.Add<FlexGrid<Tile>>();
  }
};

std::vector<Vec2Int> Positions(const GridWalk<FlexGrid<Tile>>& tiles) {
  std::vector<Vec2Int> positions;
  for (const auto& tile : tiles) positions.push_back(tile.Pos());
  return positions;
}

}  // namespace

TEST_F(FlexGridTest, GrowsAndShrinksAndKeepsItsTilesInPlace) {
  FlexGrid<Tile>& grid = AddGrid();
  Ref first = grid.GetTile(0, 0);
  grid.SetNumTiles(7, 7);
  EXPECT_EQ(first, &grid.GetTile(0, 0));
  Ref middle = grid.GetTile(3, 3);
  EXPECT_NEAR(PlaceOf(middle->Object()).WorldCenter().x, 0, 1e-3f);
  // Seven rows share a height of 700 around the centre, so each is 100 high and the middle of the
  // top one lies at 350 - 50 = 300.
  EXPECT_NEAR(PlaceOf(grid.GetTile(6, 0).Object()).WorldCenter().y, 300, 1e-3f) << "row 0 is the top one";

  grid.SetNumTiles(5, 4);
  EXPECT_EQ(Positions(grid.AllTilesWithPos()).size(), 20);
  // AllTiles still counts the 29 tiles that were hidden when the grid shrank from 49 to 20.
  EXPECT_EQ(grid.AllTiles().size(), 49);
  // The bounds follow the width of 5, although the row still holds seven tiles, as the check of
  // tiles[5] below shows.
  EXPECT_FALSE(grid.InBounds(5, 0));
  EXPECT_EQ(grid.GetOrDefault(5, 0), nullptr);
  EXPECT_FALSE(grid.Rows()[0].tiles[5]->Object().IsActive());
  EXPECT_EQ(middle, &grid.GetTile(3, 3));

  grid.SetNumTiles(5, 4, true);
  EXPECT_EQ(grid.AllTiles().size(), 20);
  // Now that the spare tiles have left the lists, the index is beyond the end of the row.
  EXPECT_THROW(grid.GetTile(5, 0), std::out_of_range);
  // The -1 becomes a huge unsigned index in at(), so it throws as well.
  EXPECT_THROW(grid.GetTile(-1, 2), std::out_of_range);
}

TEST_F(FlexGridTest, FetchingEndsAWalk) {
  FlexGrid<Tile>& grid = AddGrid();
  grid.SetNumTiles(3, 2);
  int visited = 0;
  for (const Ref<Tile>& tile : grid.AllTiles()) visited += bool(tile);
  EXPECT_EQ(visited, 6);
  auto resize = [&] {
    for ([[maybe_unused]] const Ref<Tile>& tile : grid.AllTiles()) grid.SetNumTiles(2, 2, true);
  };
  // SetNumTiles fetches the tiles anew, which changes the count that the iterator noted at its
  // start. The loop thus throws at its first step, before it reads a second tile.
  EXPECT_THROW(resize(), std::logic_error);
}

TEST_F(FlexGridTest, CanBeSizedWhileItsPanelIsHidden) {
  FlexGrid<Tile>& grid = AddGrid();
  grid.Object().SetActive(false);
  // The last fetch skips inactive rows and tiles. The new ones must still be found, although the
  // panel above them is inactive.
  grid.SetNumTiles(3, 2, true);
  EXPECT_EQ(Positions(grid.AllTilesWithPos()).size(), 6);
}

TEST_F(FlexGridTest, NeighboursComeRowByRowWithTheirOwnPositions) {
  FlexGrid<Tile>& grid = AddGrid();
  grid.SetNumTiles(5, 5);
  EXPECT_THAT(Positions(grid.AllNeighbours(0, 0)), ElementsAre(Vec2Int{1, 0}, Vec2Int{0, 1}, Vec2Int{1, 1}));
  EXPECT_THAT(Positions(grid.AllNonDiagonalNeighbours(2, 4)), ElementsAre(Vec2Int{2, 3}, Vec2Int{1, 4}, Vec2Int{3, 4}));
  // The position (5, 0) is just right of the grid, so only the two tiles in column 4 touch it.
  EXPECT_THAT(Positions(grid.AllNeighbours(5, 0)), ElementsAre(Vec2Int{4, 0}, Vec2Int{4, 1}));
  for (const auto& tile : grid.AllNeighbours(0, 0)) EXPECT_EQ(tile.tile, &grid.GetTile(tile.Pos()));
}

TEST_F(FlexGridTest, RowsMayStandInAWrapper) {
  SceneObject& object = World::Get().AddObject("grid");
  object.Add<RectPlace>(Placement{.size = {700, 700}});
  // The row is a grandchild of the grid here, so it is only found because FetchTiles searches
  // below each child.
  SceneObject& row = AddElement(AddElement(object, "wrapper", {}), "row", {});
  row.Add<RowLayout>();
  AddElement(row, "tile", {}).Add<Tile>();
  auto& grid = object.Add<FlexGrid<Tile>>();
  EXPECT_TRUE(object.Get<ColumnLayout>());
  EXPECT_EQ(grid.Rows().size(), 1u);
  // The 2 and 1 are simply the values given here; the tile itself is at (0, 0).
  EXPECT_EQ(testing::PrintToString(FlexGrid<Tile>::TileWithPos{grid.GetTile(0, 0), 2, 1}),
            "TileWithPos { tile = tile, x = 2, y = 1 }");
}
