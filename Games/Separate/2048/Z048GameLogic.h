#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

// 2048: all tiles on a square board slide in the same direction, equal ones merge, and each move adds a new tile. The
// difficulty decides where that tile appears: where it helps the player, anywhere, or where it hurts.
namespace Z048 {

// Cells along each side of the board.
constexpr int SIZE = 4;

// Numbers as board[y][x], from the lower left; 0 is an empty cell.
using Board = std::array<std::array<int, SIZE>, SIZE>;

// Up, right, down, left.
constexpr std::array<Vec2Int, 4> allDirections{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};

struct NewTileInf {
  int X = 0, Y = 0;
  int V = 0;
  int Desirability = -1;  // how good the board is for the player with this tile; -1 if unknown

  bool operator==(const NewTileInf&) const = default;
};

enum class DifficultyAggressiveness { Low, Normal, High, ExtraHigh };

// How new tiles are chosen. For each tile, it is decided at random how extreme the choice is.
struct NewTileSettings {
  Difficulty difficulty = Difficulty::Medium;
  // The probabilities of a 4 and of an 8 instead of a 2.
  float fourProb = 0.15f, eightProb = 0;
  // The probability that a tile appears anywhere, without a look at the board. A negative value stands for the default.
  float justRandomProb = 0.29f;
  // The probability that a tile appears in the best or worst third of the cells, and not just in the better or worse
  // half. A negative value stands for the default.
  float diffMoreExtremeProb = 0.5f;
  // The probability of the best or worst quarter, which is drawn independently and goes before the third.
  float diffXMoreExtremeProb = 0;
  bool doubleLookahead = true;

  static NewTileSettings For(Difficulty difficulty, DifficultyAggressiveness aggressiveness);

  // The random decisions for a new tile, in this order: how extreme the choice is, its number, and whether to ignore
  // the board.
  bool GetDiffMoreExtreme(Random& rand) const;
  bool GetDiffXMoreExtreme(Random& rand) const;
  int GetAValue(Random& rand) const;
  bool GetJustRandom(Random& rand) const;

  std::string ToString() const;
};

struct MoveResult {
  bool moved = false;
  int points = 0;  // the sum of the numbers of all merged tiles

  bool operator==(const MoveResult&) const = default;
};

// The rules, with plain numbers instead of tiles.
class Z048GameLogic {
 public:
  Z048GameLogic() = default;
  explicit Z048GameLogic(const Board& values) : values(values) {}

  const Board& Values() const { return values; }
  bool operator==(const Z048GameLogic&) const = default;

  // Slides all tiles. Each merges at most once in a move.
  MoveResult DoMove(Vec2Int dir);
  bool IsBoardFull() const;
  bool IsAnyMovePossible() const;

  // The board must have an empty cell.
  NewTileInf PickNewTile(const NewTileSettings& settings, Random& rand) const;
  void PlaceTile(const NewTileInf& tile) { values[tile.Y][tile.X] = tile.V; }

  // How good the board is for the player. Ordered numbers, equal neighbours and empty cells make it better.
  int CalcGridQuality() const;
  // The same, but looking ahead: by one move, or by one move and the new tile that follows it.
  int CalcGridQualityWithLookAhead() const;
  int CalcGridQualityWithLookAhead2(Random& rand, float fourProb, float eightProb) const;

  std::string ToString() const;

 private:
  // Returns one tile for each empty cell, row by row.
  std::vector<NewTileInf> WeightPossibleNewTiles(const NewTileSettings& settings, int value, bool skipWeighting,
                                                 Random& rand) const;

  Board values{};
};

}  // namespace Z048
