/*
 * Keeps the pins of both players, finds a finished line and chooses the computer's column by
 * minimax. The search drops a pin, evaluates the position and removes the pin again, all on one
 * board, so DropCoin and RemoveTopCoin must undo each other exactly. The heights must always match
 * the cells, because the search for lines starts at each column's highest pin.
 */
#include "Games/Separate/FourInARow/Connect4Board.h"

#include <algorithm>
#include <limits>
#include <vector>

namespace Connect4 {
namespace {

constexpr int IN_A_ROW = 4;
// The opposite directions are left out, as they would only find the same lines from the other end.
constexpr std::array<Vec2Int, 4> DIRECTIONS{{{1, 0}, {0, 1}, {1, 1}, {-1, 1}}};
constexpr int DEEPEST_SEARCH = 7;

}  // namespace

bool Connect4Board::DropCoin(int playerId, int column) {
  if (!ColumnFree(column)) return false;
  // The height grows first so that TopRow gives the new pin's cell: in an empty column, 6 - 1 =
  // row 5, the bottom. RemoveTopCoin goes the other way round.
  ++heights[column];
  _board[column][TopRow(column)] = std::uint8_t(playerId);
  return true;
}

bool Connect4Board::RemoveTopCoin(int column) {
  if (heights[column] == 0) return false;
  _board[column][TopRow(column)] = 0;
  --heights[column];
  return true;
}

bool Connect4Board::IsFull() const { return std::ranges::count(heights, Rows) == Columns; }

int Connect4Board::At(Vec2Int cell) const {
  bool isOnBoard = cell.x >= 0 && cell.x < Columns && cell.y >= 0 && cell.y < Rows;
  return isOnBoard ? _board[cell.x][cell.y] : 0;
}

std::optional<Connect4Board::Line> Connect4Board::FindLine() const {
  for (int column = 0; column < Columns; ++column) {
    for (int row = TopRow(column); row < Rows; ++row) {
      Vec2Int start{column, row};
      for (Vec2Int step : DIRECTIONS) {
        int length = 1;
        for (Vec2Int cell = start + step; At(cell) == _board[column][row]; cell += step) ++length;
        if (length >= IN_A_ROW) return Line{start, step};
      }
    }
  }
  return std::nullopt;
}

std::optional<int> Connect4Board::Winner() const {
  std::optional<Line> line = FindLine();
  return line ? std::optional(At(line->start)) : std::nullopt;
}

std::array<Vec2Int, 2> Connect4Board::ReturnWinnerPins() const {
  Line line = FindLine().value();
  // The line may go on behind its start. If five pins run down to the left, the scan from the left
  // meets the second one first, as four pins from there are enough.
  auto end = [&](Vec2Int step) {
    Vec2Int cell = line.start;
    while (At(cell + step) == At(line.start)) cell += step;
    return cell;
  };
  return {end(-line.step), end(line.step)};
}

std::string Connect4Board::ToString() const {
  std::string text;
  for (int row = 0; row < Rows; ++row) {
    for (int column = 0; column < Columns; ++column) text += {'|', " 12"[_board[column][row]]};
    text += "|\n";
  }
  return text;
}

int Ai::Depth(float strength) { return int(DEEPEST_SEARCH * strength); }

int Ai::MinMax(int depth, Connect4Board& board, bool maximizingPlayer) {
  // This comes before the check for a winner, so a win on the very last move isn't seen. Otherwise
  // a win is worth the depth that is left, which makes earlier wins score higher.
  if (depth <= 0) return 0;
  if (std::optional<int> winner = board.Winner()) return winner == BLUE ? depth : -depth;
  if (board.IsFull()) return 0;

  // If every move loses, it doesn't matter how soon.
  int best = maximizingPlayer ? -1 : 1;
  for (int column = 0; column < Connect4Board::Columns; ++column) {
    if (!board.DropCoin(maximizingPlayer ? BLUE : RED, column)) continue;
    int value = MinMax(depth - 1, board, !maximizingPlayer);
    board.RemoveTopCoin(column);
    best = maximizingPlayer ? std::max(best, value) : std::min(best, value);
  }
  return best;
}

int Ai::PlayMinMaxAi(Connect4Board board, int depth, Random& random, const std::stop_token& stop) {
  int highest = std::numeric_limits<int>::min();
  std::vector<int> best;
  for (int column = 0; column < Connect4Board::Columns; ++column) {
    if (!board.DropCoin(BLUE, column)) continue;
    int score = MinMax(depth, board, false);
    board.RemoveTopCoin(column);
    if (score > highest) best.clear();
    highest = std::max(highest, score);
    if (score == highest) best.push_back(column);
    // Checked only after a column was scored, so there is something to choose from even if the
    // stop was requested beforehand.
    if (stop.stop_requested()) break;
  }
  return random.Element(best);
}

}  // namespace Connect4
