#include "Games/Separate/BlockPuzzle/Board.h"

#include <algorithm>
#include <string_view>

namespace BlockPuzzle {
namespace {

// The blocked cells of hard games, row by row.
constexpr std::string_view LAYOUTS[] = {
    "........./........./..#...#../........./........./........./..#...#../........./.........",
    "........./.#.....#./........./........./....#..../........./........./.#.....#./.........",
    "........./....#..../........./........./.#.....#./........./........./....#..../.........",
    "........./........./....#..../........./..#.#.#../........./....#..../........./.........",
    "........./........./........./...#.#.../........./...#.#.../........./........./.........",
    "#.......#/........./........./........./....#..../........./........./........./#.......#",
    "........./.....#.../........./.#......./........./.......#./........./...#...../.........",
    "........./........./.....#.../..#....../....#..../......#../...#...../........./.........",
    "......#../........./#......../........./........./........./........#/........./..#......",
    "........./........./......#../........./....#..../........./..#....../........./.........",
    "........./........./........./....#..../....#..../....#..../........./........./.........",
    "........./........./........./........./.#.#.#.#./........./........./........./.........",
    "........./........./..#....../...#...../....#..../.....#.../......#../........./.........",
    "........#/.......#./........./........./........./........./........./.#......./#........",
    "....#..../........./..#...#../........./#.......#/........./..#...#../........./....#....",
    "........./.#.....#./....#..../........./..#...#../........./....#..../.#.....#./.........",
    "........./....#..../........./..#...#../........./..#...#../........./....#..../.........",
    "........./........./...#.#.../........./.#.....#./........./...#.#.../........./.........",
    "........./...#...../........./.......#./....#..../.#......./........./.....#.../.........",
    "....#..../........./........./........./#...#...#/........./........./........./....#....",
};

}  // namespace

Board Board::WithRandomLayout(Random& random) {
  Board board;
  int x = 0, y = 0;
  for (char c : random.Element(LAYOUTS)) {
    if (c == '#') board.Set(x, y, {.isBlocked = true});
    ++x;
    if (c == '/') x = 0, ++y;
  }
  return board;
}

bool Board::CanPlace(Vec2Int slot, const Shape& shape) const {
  return std::ranges::all_of(
      shape, [&](Vec2Int offset) { return IsValid(slot + offset) && Get(slot + offset).CanHoldPiece(); });
}

bool Board::CanPlaceAnywhere(const Shape& shape) const {
  return std::ranges::any_of(*this, [&](const auto& slot) { return CanPlace({slot.x, slot.y}, shape); });
}

std::vector<Vec2Int> Board::CompletedCells(Vec2Int slot, const Shape& shape) const {
  Board after = *this;
  for (Vec2Int offset : shape) after.SetOccupied(slot + offset, true);

  std::vector<Vec2Int> completed;
  auto addIfFull = [&](Vec2Int min, Vec2Int max) {
    std::vector<Vec2Int> line;
    for (int x = min.x; x <= max.x; ++x) {
      for (int y = min.y; y <= max.y; ++y) {
        if (after.Get(x, y).CanHoldPiece()) return;
        line.push_back({x, y});
      }
    }
    for (Vec2Int cell : line) {
      if (std::ranges::find(completed, cell) == completed.end()) completed.push_back(cell);
    }
  };
  for (Vec2Int offset : shape) {
    auto [x, y] = slot + offset;
    Vec2Int box{x / 3 * 3, y / 3 * 3};
    addIfFull({x, 0}, {x, SIZE - 1});
    addIfFull({0, y}, {SIZE - 1, y});
    addIfFull(box, box + Vec2Int{2, 2});
  }
  return completed;
}

}  // namespace BlockPuzzle
