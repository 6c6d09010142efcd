#pragma once

#include <array>
#include <optional>
#include <stop_token>
#include <string>

#include "engine/base/Random.h"

// Four in a row: two players take turns to drop a pin into one of seven columns. The first with four in a line wins. If
// the board is full before that, it is a draw.
namespace Connect4 {

// The players' numbers. The user is red, the computer blue.
constexpr int RED = 1, BLUE = 2;

// The pins on the board. A cell is a column and a row; row 0 is the top one.
class Connect4Board {
 public:
  static constexpr int Columns = 7, Rows = 6;

  // These return false and do nothing if there is no room in the column, or nothing to remove.
  bool DropCoin(int playerId, int column);
  bool RemoveTopCoin(int column);

  bool ColumnFree(int column) const { return heights[column] < Rows; }
  // The row of the highest pin in a column, which must contain one.
  int TopRow(int column) const { return Rows - heights[column]; }
  bool IsFull() const;
  std::optional<int> Winner() const;
  bool CheckGameEnd() const { return Winner() || IsFull(); }
  // The two ends of the winning line, which may be longer than four. There must be a winner.
  std::array<Vec2Int, 2> ReturnWinnerPins() const;

  // A line for each row: "| |1|2| | | | |".
  std::string ToString() const;

 private:
  struct Line {
    Vec2Int start, step;
  };
  // Searches column by column from the left, each from the top.
  std::optional<Line> FindLine() const;
  // 0 for empty cells and outside the board.
  int At(Vec2Int cell) const;

  std::array<std::array<std::uint8_t, Rows>, Columns> _board{};
  std::array<int, Columns> heights{};
};

// The computer player.
namespace Ai {

// How many moves it looks ahead, including its own next one, for a strength from 0 to 1.
int Depth(float strength);
// Evaluates the position for blue: above 0 if it can force a win in fewer than `depth` moves, below 0 if red can. The
// board is unchanged afterwards.
int MinMax(int depth, Connect4Board& board, bool maximizingPlayer);
// Returns a random one of blue's best columns. The game must not be over. After a request to stop, it returns any free
// column.
int PlayMinMaxAi(Connect4Board board, int depth, Random& random, const std::stop_token& stop = {});

}  // namespace Ai
}  // namespace Connect4
