/*
 * Plays Four in a Row against the app's own controller and counts the results. PlayFourInARow
 * copies the live board into a Position, lets ChooseMove pick a column from it, and sends that
 * column to the controller as a touch. Position supplies the moves, the boards that follow from
 * them and their value.
 */
#include "Games/Separate/FourInARow/ControllerConnect4.h"
#include "Games/Separate/FourInARow/Game.h"
#include "tools/MeasureOpponents/Foresight.h"
#include "tools/MeasureOpponents/RunningGame.h"

namespace {

using Connect4::Connect4Board;

struct Position {
  Connect4Board board;
  int player = Connect4::RED;
  int middle = 0;

  std::vector<int> Moves() const {
    std::vector<int> columns;
    // A won position has no moves, so nothing is played on after a win.
    for (int column = 0; column < Connect4Board::Columns && !board.Winner(); ++column) {
      if (board.ColumnFree(column)) columns.push_back(column);
    }
    return columns;
  }
  Position After(int column) const {
    int place = std::min(column, Connect4Board::Columns - 1 - column);
    // The player's pins add to `middle` and the computer's subtract. With seven columns, column 5
    // counts min(5, 1) = 1 and column 3 counts 3.
    Position next{board, Connect4::RED + Connect4::BLUE - player, middle + (IsPlayersTurn() ? place : -place)};
    next.board.DropCoin(player, column);
    return next;
  }
  bool IsPlayersTurn() const { return player == Connect4::RED; }
  // If nothing is decided, pins in the centre are better.
  int Value() const {
    if (std::optional<int> winner = board.Winner()) return *winner == Connect4::RED ? WON : -WON;
    return middle;
  }
};

}  // namespace

Tally PlayFourInARow(Difficulty difficulty, Strength strength, int games) {
  Tally tally;
  for (int i = 0; i < games; ++i) {
    RunningGame<Connect4::ControllerConnect4> running(Connect4::Describe(), difficulty);
    while (!running->_board.CheckGameEnd()) {
      int column = ChooseMove(Position{running->_board}, strength);
      Tocco touch = running.TouchAt(running->pins->ToWorld(Connect4::MiddleOf({column, 0})));
      running->OnHold(touch);
      running->PinRelease();
      while (!running->canTap() && !running->_board.CheckGameEnd()) running.Frame(0.1);
    }
    std::optional<int> winner = running->_board.Winner();
    // Each branch names an int in `tally`, so ++ raises the chosen counter itself.
    ++(!winner ? tally.draws : *winner == Connect4::RED ? tally.player : tally.computer);
  }
  return tally;
}
