#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

// 2048: tiles slide together over a square board, equal ones merge, and each move brings a new tile. What makes a game
// easy or hard is where that tile appears: where it helps, anywhere, or where it hurts.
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
  int Desirability = -1;  // how good the board is for the player with this tile; -1 when nobody asked

  bool operator==(const NewTileInf&) const = default;
};

enum class DifficultyAggressiveness { Low, Normal, High, ExtraHigh };

// How new tiles are chosen. Each spawn draws anew how far it goes. A negative probability means the usual one.
struct NewTileSettings {
  Difficulty difficulty = Difficulty::Medium;
  float fourProb = 0.15f, eightProb = 0;  // of a 4 and an 8 instead of a 2
  float justRandomProb = 0.29f;           // of not looking at the board at all
  float diffMoreExtremeProb = 0.5f;       // of choosing among the best or worst third
  float diffXMoreExtremeProb = 0;         // and among the best or worst quarter
  bool doubleLookahead = true;

  static NewTileSettings For(Difficulty difficulty, DifficultyAggressiveness aggressiveness);

  // What one spawn draws, in this order: how far it goes, its number, and whether it looks at the board.
  bool GetDiffMoreExtreme(Random& rand) const;
  bool GetDiffXMoreExtreme(Random& rand) const;
  int GetAValue(Random& rand) const;
  bool GetJustRandom(Random& rand) const;

  std::string ToString() const;
};

struct MoveResult {
  bool moved = false;
  int points = 0;  // the sum of the numbers that merges have made

  bool operator==(const MoveResult&) const = default;
};

// The rules on plain numbers.
class Z048GameLogic {
 public:
  Z048GameLogic() = default;
  explicit Z048GameLogic(const Board& values) : values(values) {}

  const Board& Values() const { return values; }
  bool operator==(const Z048GameLogic&) const = default;

  // Slides everything. A tile merges at most once in a move.
  MoveResult DoMove(Vec2Int dir);
  bool IsBoardFull() const;
  bool IsAnyMovePossible() const;

  // The board needs an empty cell.
  NewTileInf PickNewTile(const NewTileSettings& settings, Random& rand) const;
  void PlaceTile(const NewTileInf& tile) { values[tile.Y][tile.X] = tile.V; }

  // How good the board is for the player: numbers in order, equal neighbours and empty cells count.
  int CalcGridQuality() const;
  // The same after the next move, and after that and the tile it brings.
  int CalcGridQualityWithLookAhead() const;
  int CalcGridQualityWithLookAhead2(Random& rand, float fourProb, float eightProb) const;

  std::string ToString() const;

 private:
  // One for each empty cell, row by row.
  std::vector<NewTileInf> WeightPossibleNewTiles(const NewTileSettings& settings, int value, bool skipWeighting,
                                                 Random& rand) const;

  Board values{};
};

}  // namespace Z048
