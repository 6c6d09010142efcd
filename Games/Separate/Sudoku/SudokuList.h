#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

namespace Sudoku {

// The numbers of a board as grid[x][y]; 0 is a hole.
using Grid = std::array<std::array<int, 9>, 9>;

// One puzzle of the list, packed: the solution, and which of its cells are given.
struct SudokuPuzzle {
  std::array<std::int32_t, 11> solution{};  // 4 bits a cell, 8 cells a number
  std::array<std::int32_t, 3> given{};      // 1 bit a cell, 32 cells a number

  bool operator==(const SudokuPuzzle&) const = default;
};

// The puzzles to draw from. They were made and graded beforehand.
class SudokuList {
 public:
  std::vector<SudokuPuzzle> puzzles;

  const SudokuPuzzle& GetRandomPuzzle(Random& random) const { return random.Element(puzzles); }

  static Grid BitsToGrid(const std::array<std::int32_t, 11>& solution);
  // Turns every cell that is not given into a hole.
  static Grid ApplyGivens(Grid grid, const std::array<std::int32_t, 3>& givens);

  static std::array<std::int32_t, 11> GridToBits(const Grid& grid);
  static std::array<std::int32_t, 3> BinarizeGivens(const Grid& grid);

  // The list that stands beside the game's code. Each difficulty has its own: what makes a puzzle hard is the thinking
  // that it asks for.
  static SudokuList Load(Difficulty difficulty);
  // The file form: the 14 numbers of each puzzle, one puzzle after the other.
  static SudokuList FromBytes(std::string_view bytes);
  std::string ToBytes() const;
};

// Writes the grid as a table to the log.
void LogGrid(const Grid& grid);

// Fills some holes at random, so that the same puzzle asks for less: `count` of them, or all when there are fewer.
// Returns where.
std::vector<Vec2Int> AddGivens(Grid& grid, const Grid& solution, int count, Random& random);

}  // namespace Sudoku
