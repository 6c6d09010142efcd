/*
 * Answers where a piece fits and which cells it would complete, and creates boards with blocked
 * cells. Placing and scoring are questions only: they leave the board as it is, and the caller
 * makes the actual change. A cell is filled if it is occupied or blocked, so one test serves for
 * rows, columns and boxes alike. Callers have to check that a piece fits before they ask for its
 * score.
 */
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
  // The first row of the text becomes y = 0, the lowest row, so a pattern appears upside down
  // compared with its text.
  for (char c : random.Element(LAYOUTS)) {
    if (c == '#') board.Set(x, y, {.isBlocked = true});
    ++x;
    // The slash itself has just moved x from 9 to 10, so the reset has to come after the step for
    // the next row to start at 0.
    if (c == '/') x = 0, ++y;
  }
  return board;
}

bool Board::CanPlace(Vec2Int slot, const Shape& shape) const {
  // IsValid has to come first, so that Get is not asked for a cell outside the board. A shape
  // without cells would fit everywhere.
  return std::ranges::all_of(shape,
                             [&](Vec2Int offset) { return IsValid(slot + offset) && Get(slot + offset).IsFree(); });
}

bool Board::CanPlaceAnywhere(const Shape& shape) const {
  return std::ranges::any_of(*this, [&](const auto& slot) { return CanPlace({slot.x, slot.y}, shape); });
}

std::vector<Vec2Int> Board::CheckScore(Vec2Int slot, const Shape& shape) const {
  Board after = *this;
  // SetOccupied doesn't check whether a cell was free, which is why the piece must fit.
  for (Vec2Int offset : shape) after.SetOccupied(slot + offset, true);

  std::vector<Vec2Int> completed;
  for (Vec2Int offset : shape) {
    auto [x, y] = slot + offset;
    // Rounds down to the lower left cell of the box: (7, 4) gives (6, 3), and the box reaches to
    // (8, 5).
    Vec2Int box{x / 3 * 3, y / 3 * 3};
    // Only lines through the piece's own cells are looked at, since a drop can't complete others.
    for (const auto& line : {after.CheckCombo({x, 0}, {x, SIZE - 1}), after.CheckCombo({0, y}, {SIZE - 1, y}),
                             after.CheckCombo(box, box + Vec2Int{2, 2})}) {
      for (Vec2Int cell : line) {
        // Lines cross, and a flat piece finds its row once for each of its cells, but every cell
        // may be scored only once.
        if (std::ranges::find(completed, cell) == completed.end()) completed.push_back(cell);
      }
    }
  }
  return completed;
}

std::vector<Vec2Int> Board::CheckCombo(Vec2Int min, Vec2Int max) const {
  std::vector<Vec2Int> cells;
  for (int x = min.x; x <= max.x; ++x) {
    for (int y = min.y; y <= max.y; ++y) {
      // One unfilled cell rules out the whole line, so the cells collected so far are dropped.
      if (!Get(x, y).CanCombo()) return {};
      cells.push_back({x, y});
    }
  }
  return cells;
}

}  // namespace BlockPuzzle
