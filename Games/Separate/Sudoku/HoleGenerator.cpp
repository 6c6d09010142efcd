#include "Games/Separate/Sudoku/HoleGenerator.h"

#include <bit>
#include <initializer_list>

namespace Sudoku::HoleGenerator {
namespace {

// Fills the holes of a grid by trying numbers, always starting where the fewest are possible.
class Solver {
 public:
  explicit Solver(const Grid& grid) {
    for (int x = 0; x < 9; ++x) {
      for (int y = 0; y < 9; ++y) {
        if (grid[x][y] == 0) {
          holes.push_back({x, y});
        } else if (IsSafe({x, y}, grid[x][y])) {
          Toggle({x, y}, grid[x][y]);
        } else {
          isPossible = false;
        }
      }
    }
  }

  int CountSolutions(int limit) { return isPossible ? Count(0, limit) : 0; }

  // Writes a solution to the grid. Numbers are tried in random order.
  bool Solve(Grid& grid, Random& random, std::size_t depth = 0) {
    if (depth == holes.size()) return true;
    Vec2Int hole = TakeTightestHole(depth);
    std::array numbers{1, 2, 3, 4, 5, 6, 7, 8, 9};
    random.Shuffle(numbers);
    for (int number : numbers) {
      if (!IsSafe(hole, number)) continue;
      grid[hole.x][hole.y] = number;
      Toggle(hole, number);
      if (Solve(grid, random, depth + 1)) return true;
      Toggle(hole, number);
    }
    return false;
  }

 private:
  int Count(std::size_t depth, int limit) {
    if (depth == holes.size()) return 1;
    Vec2Int hole = TakeTightestHole(depth);
    int count = 0;
    for (unsigned left = Candidates(hole); left != 0 && count < limit; left &= left - 1) {
      int number = std::countr_zero(left);
      Toggle(hole, number);
      count += Count(depth + 1, limit - count);
      Toggle(hole, number);
    }
    return count;
  }

  // Moves the hole with the fewest possible numbers to position `depth` of the list. The holes before it are filled.
  Vec2Int TakeTightestHole(std::size_t depth) {
    int fewest = 10;
    for (std::size_t i = depth; i < holes.size() && fewest > 1; ++i) {
      int count = std::popcount(Candidates(holes[i]));
      if (count >= fewest) continue;
      fewest = count;
      std::swap(holes[i], holes[depth]);
    }
    return holes[depth];
  }

  static int Box(Vec2Int p) { return p.x / 3 * 3 + p.y / 3; }
  // The numbers that are possible in a cell, as bits.
  unsigned Candidates(Vec2Int p) const { return 0b1111111110 & ~(usedInCol[p.x] | usedInRow[p.y] | usedInBox[Box(p)]); }
  bool IsSafe(Vec2Int p, int number) const { return Candidates(p) >> number & 1; }
  void Toggle(Vec2Int p, int number) {
    usedInCol[p.x] ^= 1 << number;
    usedInRow[p.y] ^= 1 << number;
    usedInBox[Box(p)] ^= 1 << number;
  }

  std::vector<Vec2Int> holes;
  std::array<unsigned, 9> usedInCol{}, usedInRow{}, usedInBox{};  // the numbers in each column, row and box, as bits
  bool isPossible = true;
};

// Turns the cells into holes if the solution remains unique.
bool TryClear(Grid& grid, std::initializer_list<Vec2Int> cells) {
  Grid cleared = grid;
  for (auto [x, y] : cells) cleared[x][y] = 0;
  if (CountSolutions(cleared) != 1) return false;
  grid = cleared;
  return true;
}

bool TryClearSingle(Grid& grid, Vec2Int p) { return TryClear(grid, {p}); }
// Includes the opposite cell, mirrored at the centre.
bool TryClearPair(Grid& grid, Vec2Int p) { return TryClear(grid, {p, {8 - p.x, 8 - p.y}}); }
// Includes the three cells that mirror it at each axis and at the centre.
bool TryClearQuad(Grid& grid, Vec2Int p) {
  return TryClear(grid, {p, {p.x, 8 - p.y}, {8 - p.x, p.y}, {8 - p.x, 8 - p.y}});
}

}  // namespace

Grid RandomSolvedGrid(Random& random) {
  Grid grid{};
  Solver(grid).Solve(grid, random);
  return grid;
}

int CountSolutions(const Grid& grid) { return Solver(grid).CountSolutions(2); }

Grid FastClearance(Grid grid, int desiredHoles, Random& random) {
  constexpr int QUADS = 5, PAIRS = 5;
  std::vector<Vec2Int> cells;
  for (int x = 0; x < 9; ++x) {
    for (int y = 0; y < 9; ++y) cells.push_back({x, y});
  }
  random.Shuffle(cells);

  int quads = 0, pairs = 0;
  for (auto [x, y] : cells) {
    if (quads == QUADS) break;
    if (grid[x][y] != 0) quads += TryClearQuad(grid, {x, y});
  }
  for (std::size_t i = cells.size(); i-- > 0 && pairs < PAIRS;) {
    auto [x, y] = cells[i];
    if (grid[x][y] != 0) pairs += TryClearPair(grid, {x, y});
  }
  int holes = 4 * quads + 2 * pairs;
  for (auto [x, y] : cells) {
    if (holes >= desiredHoles) break;
    if (grid[x][y] != 0) holes += TryClearSingle(grid, {x, y});
  }
  return grid;
}

}  // namespace Sudoku::HoleGenerator
