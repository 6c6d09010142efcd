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

// A puzzle in compact form: the solution, and which of its cells are given.
struct SudokuPuzzle {
  std::array<std::int32_t, 11> solution{};  // 4 bits per cell, 8 cells per element
  std::array<std::int32_t, 3> given{};      // 1 bit per cell, 32 cells per element

  bool operator==(const SudokuPuzzle&) const = default;
};

// A list of puzzles, which were created and graded in advance.
class SudokuList {
 public:
  std::vector<SudokuPuzzle> puzzles;

  const SudokuPuzzle& GetRandomPuzzle(Random& random) const { return random.Element(puzzles); }

  static Grid BitsToGrid(const std::array<std::int32_t, 11>& solution);
  // Turns every cell that is not given into a hole.
  static Grid ApplyGivens(Grid grid, const std::array<std::int32_t, 3>& givens);

  static std::array<std::int32_t, 11> GridToBits(const Grid& grid);
  static std::array<std::int32_t, 3> BinarizeGivens(const Grid& grid);

  // Loads the puzzles for a difficulty from the game's data. They were chosen by the techniques that they require.
  static SudokuList Load(Difficulty difficulty);
  // `bytes` is the content of a file: the 14 integers of a SudokuPuzzle for each puzzle.
  static SudokuList FromBytes(std::string_view bytes);
  std::string ToBytes() const;
};

// Writes the grid to the log as a table.
void LogGrid(const Grid& grid);

// Makes a puzzle easier by filling `count` random holes, or all if there are fewer. Returns their positions.
std::vector<Vec2Int> AddGivens(Grid& grid, const Grid& solution, int count, Random& random);

}  // namespace Sudoku
