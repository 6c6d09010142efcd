#include "Games/Separate/66_CHESS2/ControllerChess2.h"
#include "Games/Separate/66_CHESS2/Engine/AlphaBeta2.h"
#include "Games/Separate/66_CHESS2/Game.h"
#include "tools/MeasureOpponents/Foresight.h"
#include "tools/MeasureOpponents/RunningGame.h"

namespace {

using Chess::Board, Chess::MoveCode;

struct Position {
  Board board;

  std::vector<MoveCode> Moves() const {
    std::vector<MoveCode> moves;
    for (MoveCode move : board.GenerateMoves()) {
      if (board.LeavesKingSafe(move)) moves.push_back(move);
    }
    return moves;
  }
  Position After(MoveCode move) const {
    Position next = *this;
    next.board.MakeMove(move);
    return next;
  }
  bool IsPlayersTurn() const { return board.sideToMove == Chess::WHITE; }
  // Positions in the middle of an exchange are not evaluated. The unit is a tenth of a pawn, so that several moves can
  // be equal, and chance decides.
  int Value() const {
    constexpr int FAR = 1'000'000;
    int value = board.HaveAnyMoves() ? Chess::AlphaBeta2::Quiescence(board, -FAR, FAR) / 10 : -WON;
    return IsPlayersTurn() ? value : -value;
  }
};

}  // namespace

Tally PlayChess(Difficulty difficulty, Strength strength, int games) {
  // If there is no mate after 100 moves, a side that is more than three pawns ahead has won.
  constexpr int MOST_MOVES = 100, FAR_AHEAD = 30;
  Tally tally;
  for (int i = 0; i < games; ++i) {
    RunningGame<Chess::ControllerChess2> running(Chess::Describe(), difficulty);
    Chess::ChessSharedCore& chess = *running->chessCore;
    for (int moves = 0; moves < MOST_MOVES && chess.Position().HaveAnyMoves(); ++moves) {
      MoveCode move = ChooseMove(Position{chess.Position()}, strength);
      running->MoveSelectedPieceTo(Chess::GetFromSquare(move), Chess::GetToSquare(move));
      while (!running->canTap() && chess.Position().HaveAnyMoves()) running.Frame(0.1);
    }
    int lead = Position{chess.Position()}.Value();
    ++(lead > FAR_AHEAD ? tally.player : lead < -FAR_AHEAD ? tally.computer : tally.draws);
  }
  return tally;
}
