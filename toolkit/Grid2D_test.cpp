/*
 * Checks the grid's loops, neighbour walks, range checks, bounds and flipping. Several tests fill
 * a grid with Numbered, whose values encode their own positions. Places then turns a loop into a
 * list of positions, and checks on the way that each value belongs to its position.
 */
#include "toolkit/Grid2D.h"

#include <gmock/gmock.h>

#include <sstream>

using testing::ElementsAre;

namespace {

Grid2D<int> Numbered(int width, int height) {
  Grid2D<int> grid(width, height);
  // Column 2 of row 1 gets 12. The values are unique only up to a width of 10.
  for (auto [cell, x, y] : grid) grid.Set(x, y, 10 * y + x);
  return grid;
}

std::vector<Vec2Int> Places(auto&& cells) {
  std::vector<Vec2Int> places;
  for (auto [cell, x, y] : cells) {
    EXPECT_EQ(cell, 10 * y + x);
    places.push_back({x, y});
  }
  return places;
}

TEST(Grid2D, WalksRowByRow) {
  Grid2D<int> grid = Numbered(3, 2);
  EXPECT_THAT(Places(grid),
              ElementsAre(Vec2Int{0, 0}, Vec2Int{1, 0}, Vec2Int{2, 0}, Vec2Int{0, 1}, Vec2Int{1, 1}, Vec2Int{2, 1}));
  // With width 0, begin and end are both index 0, so no cell is read and nothing is divided by the
  // width.
  EXPECT_TRUE(Places(Grid2D<int>(0, 4)).empty());
}

TEST(Grid2D, NeighboursComeInOneOrderAndOnlyFromInside) {
  Grid2D<int> grid = Numbered(3, 3);
  EXPECT_THAT(Places(grid.AllNeighbours(0, 0)), ElementsAre(Vec2Int{1, 0}, Vec2Int{0, 1}, Vec2Int{1, 1}));
  // The walk spans columns -2 to 0 and rows -1 to 1, of which only two places lie inside.
  EXPECT_THAT(Places(grid.AllNeighbours(-1, 0)), ElementsAre(Vec2Int{0, 0}, Vec2Int{0, 1}));
  EXPECT_THAT(Places(grid.AllNeighbours({1, 1})),
              ElementsAre(Vec2Int{0, 0}, Vec2Int{1, 0}, Vec2Int{2, 0}, Vec2Int{0, 1}, Vec2Int{2, 1}, Vec2Int{0, 2},
                          Vec2Int{1, 2}, Vec2Int{2, 2}));
}

TEST(Grid2D, NeighboursAreReadWhenTheWalkGetsThere) {
  Grid2D<int> grid(3, 3);
  int sum = 0;
  for (auto [cell, x, y] : grid.AllNeighbours(1, 1)) {
    sum += cell;
    // (0, 0) is visited first and (2, 2) last, so the 5 is still read. A walk that copied the
    // values beforehand would give 0.
    if (x == 0 && y == 0) grid.Set(2, 2, 5);
  }
  EXPECT_EQ(sum, 5);
}

TEST(Grid2D, OutsideAnObjectIsMadeWhenAsked) {
  Grid2D<std::shared_ptr<int>> grid(1, 1);
  // Inside the grid, a stored null pointer is returned as it is.
  EXPECT_EQ(grid.GetOrNew(0, 0), nullptr);
  EXPECT_EQ(grid.GetOrDefault(5, 5), nullptr);
  ASSERT_TRUE(grid.GetOrNew(5, 5));
  EXPECT_NE(grid.GetOrNew(5, 5), grid.GetOrNew(5, 5));
}

TEST(Grid2D, PositionsOutsideAreRefusedNotWrapped) {
  Grid2D<int> grid = Numbered(3, 2);
  // Without the check, (3, 0) would become index 3, which is the cell (0, 1).
  EXPECT_THROW(grid.Get(3, 0), std::out_of_range);
  EXPECT_THROW(grid.Set(0, 2, 1), std::out_of_range);
  EXPECT_THROW(grid.Get(-1, 1), std::out_of_range);
  EXPECT_EQ(grid.GetOrDefault(3, 0), 0);
  EXPECT_EQ(grid.GetOrDefault({2, 1}), 12);
  EXPECT_THROW(Grid2D<int>(-1, 2), std::invalid_argument);
}

TEST(Grid2D, BoundsOfMatchingCells) {
  Grid2D<int> grid = Numbered(4, 3);
  EXPECT_EQ(grid.GetBounds([](int v) { return v == 12; }), std::pair(Vec2Int{2, 1}, Vec2Int{2, 1}));
  // 3 lies at (3, 0) and 21 at (1, 2), so each corner combines coordinates of both cells.
  EXPECT_EQ(grid.GetBounds([](int v) { return v == 3 || v == 21; }), std::pair(Vec2Int{1, 0}, Vec2Int{3, 2}));
  EXPECT_EQ(grid.GetBounds([](int) { return false; }), std::pair(Vec2Int{999999, 999999}, Vec2Int{-9999, -9999}));
}

TEST(Grid2D, FlippingExchangesColumnsAndRows) {
  Grid2D<int> grid = Numbered(3, 2);
  Grid2D<int> flipped = grid.CloneWithFlippedXY();
  EXPECT_EQ(flipped.Width(), 2);
  EXPECT_EQ(flipped.Height(), 3);
  EXPECT_EQ(flipped.Get(1, 2), grid.Get(2, 1));
  EXPECT_EQ(flipped.CloneWithFlippedXY(), grid);
}

TEST(Grid2D, CellsAreValuesWithAText) {
  Grid2D<bool> grid(2, 1);
  grid.Set({true, 1, 0});
  EXPECT_EQ((Grid2D<bool>::CellInf{grid.Get(1, 0), 1, 0}), *++grid.begin());
  std::ostringstream text;
  text << Grid2D<int>::CellInf{5, 1, 2};
  EXPECT_EQ(text.str(), "CellInf { cell = 5, x = 1, y = 2 }");
}

}  // namespace
