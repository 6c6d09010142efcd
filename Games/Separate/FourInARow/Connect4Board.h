#pragma once

#include <array>
#include <optional>
#include <stop_token>
#include <string>

#include "engine/base/Random.h"

// Four in a row: two players take turns to drop a pin into one of seven upright columns, and the first with four in a
// line wins. A full board without one is a draw.
namespace Connect4 {

// The players' numbers. The user is red, the computer blue.
constexpr int RED = 1, BLUE = 2;

// The pins on the board. A cell is a column and a row; row 0 is the top one.
class Connect4Board {
 public:
  static constexpr int Columns = 7, Rows = 6;

  // False, and nothing happens, when the column is full; or empty.
  bool DropCoin(int playerId, int column);
  bool RemoveTopCoin(int column);

  bool ColumnFree(int column) const { return heights[column] < Rows; }
  // The row of the highest pin of a column that has one.
  int TopRow(int column) const { return Rows - heights[column]; }
  bool IsFull() const;
  std::optional<int> Winner() const;
  bool CheckGameEnd() const { return Winner() || IsFull(); }
  // The two ends of the winner's line, which may be longer than four. There must be a winner.
  std::array<Vec2Int, 2> ReturnWinnerPins() const;

  // A line for each row: "| |1|2| | | | |".
  std::string ToString() const;

 private:
  struct Line {
    Vec2Int start, step;
  };
  // The first that begins in the leftmost column, from the top.
  std::optional<Line> FindLine() const;
  // 0 for an empty cell, and beside the board.
  int At(Vec2Int cell) const;

  std::array<std::array<std::uint8_t, Rows>, Columns> _board{};
  std::array<int, Columns> heights{};
};

// The computer's player.
namespace Ai {

// How many moves it looks beyond its own, for a strength from 0 to 1.
int Depth(float strength);
// How good the position is for blue: above 0 when it can force a win within so many moves, below 0 when red can. The
// board is the same afterwards.
int MinMax(int depth, Connect4Board& board, bool maximizingPlayer);
// One of blue's best columns, by chance; the game must not be over. Once it is asked to stop, any free one.
int PlayMinMaxAi(Connect4Board board, int depth, Random& random, const std::stop_token& stop = {});

}  // namespace Ai
}  // namespace Connect4
