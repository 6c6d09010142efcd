/*
 * Unpacks, packs, loads and alters puzzles, which are stored as 14 integers: 4 bits for each digit
 * of the solution, then 1 bit for each given cell. BitsToGrid and ApplyGivens together turn a
 * puzzle into a grid with holes; GridToBits and BinarizeGivens do the packing. Load reads a list
 * from the game's data and leaves the check of its length to FromBytes.
 */
#include "Games/Separate/Sudoku/SudokuList.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "engine/base/EngineLog.h"
#include "engine/base/Resources.h"
#include "foundation/ForDifficulty.h"

namespace Sudoku {
namespace {

constexpr int CELLS = 81;

// Cell n is at [n / 9][n % 9].
int& At(Grid& grid, int n) { return grid[n / 9][n % 9]; }
int At(const Grid& grid, int n) { return grid[n / 9][n % 9]; }

}  // namespace

Grid SudokuList::BitsToGrid(const std::array<std::int32_t, 11>& solution) {
  Grid grid;
  // Cell 13 is in element 13 / 8 = 1, shifted by 4 * 5 = 20 bits. The mask also removes the sign
  // bits that a negative element shifts in.
  for (int n = 0; n < CELLS; ++n) At(grid, n) = solution[n / 8] >> 4 * (n % 8) & 15;
  return grid;
}

Grid SudokuList::ApplyGivens(Grid grid, const std::array<std::int32_t, 3>& givens) {
  // Multiplies by 1 or 0. Cell 40 uses bit 8 of element 1.
  for (int n = 0; n < CELLS; ++n) At(grid, n) *= givens[n / 32] >> n % 32 & 1;
  return grid;
}

std::array<std::int32_t, 11> SudokuList::GridToBits(const Grid& grid) {
  std::array<std::int32_t, 11> bits{};
  // Shifted as unsigned, because a digit of 8 or 9 in the top four bits reaches the sign bit.
  for (int n = 0; n < CELLS; ++n) bits[n / 8] |= std::int32_t(std::uint32_t(At(grid, n) & 15) << 4 * (n % 8));
  return bits;
}

std::array<std::int32_t, 3> SudokuList::BinarizeGivens(const Grid& grid) {
  std::array<std::int32_t, 3> bits{};
  for (int n = 0; n < CELLS; ++n) bits[n / 32] |= std::int32_t(std::uint32_t(At(grid, n) != 0) << n % 32);
  return bits;
}

SudokuList SudokuList::Load(Difficulty difficulty) {
  // Online games use the hard puzzles.
  std::string path =
      ForDifficulty<std::string>(std::min(difficulty, Difficulty::Hard), "Sudoku/easy", "Sudoku/medium", "Sudoku/hard");
  std::optional<std::string> bytes = Resources::Load(path);
  if (!bytes || bytes->empty()) throw std::runtime_error("There are no puzzles in " + path);
  return FromBytes(*bytes);
}

SudokuList SudokuList::FromBytes(std::string_view bytes) {
  // The bytes are copied straight into the puzzles, so the struct must have no padding and the
  // file must use the machine's byte order.
  static_assert(sizeof(SudokuPuzzle) == 14 * sizeof(std::int32_t));
  if (bytes.size() % sizeof(SudokuPuzzle) != 0)
    throw std::runtime_error("The sudoku list ends in the middle of a puzzle");
  SudokuList list;
  list.puzzles.resize(bytes.size() / sizeof(SudokuPuzzle));
  std::memcpy(list.puzzles.data(), bytes.data(), bytes.size());
  return list;
}

std::string SudokuList::ToBytes() const {
  return {reinterpret_cast<const char*>(puzzles.data()), puzzles.size() * sizeof(SudokuPuzzle)};
}

void LogGrid(const Grid& grid) {
  std::string text;
  for (int row = 0; row < 9; ++row) {
    if (row == 3 || row == 6) {
      text += "-----------------------\t|------------------------------\t|-------------------------\n";
    }
    for (int i = 0; i < 9; ++i) {
      if (i > 0) text += i % 3 == 0 ? "\t|\t" : "\t";
      text += std::to_string(grid[row][i]);
    }
    if (row < 8) text += '\n';
  }
  EngineLog::Info(text);
}

std::vector<Vec2Int> AddGivens(Grid& grid, const Grid& solution, int count, Random& random) {
  std::vector<Vec2Int> holes;
  for (int x = 0; x < 9; ++x) {
    for (int y = 0; y < 9; ++y) {
      if (grid[x][y] == 0) holes.push_back({x, y});
    }
  }
  random.Shuffle(holes);
  // After the shuffle, the first ones are a random choice without repeats. With 3 holes and a
  // count of 5, all 3 are filled.
  holes.resize(std::min<std::size_t>(holes.size(), count));
  for (auto [x, y] : holes) grid[x][y] = solution[x][y];
  return holes;
}

}  // namespace Sudoku
