#pragma once

#include <future>
#include <memory>

#include "Games/Separate/66_CHESS2/Engine/Board.h"
#include "Games/Separate/66_CHESS2/Engine/OpeningDatabase.h"

namespace Chess {

class AlphaBeta2;

// A square that a piece can reach.
struct Chess2Move {
  Square square = 0;
  // False when the move would leave the own king in check.
  bool isValid = false;

  std::string ToString() const;
};

// Shows what a move does, in the order capture, move, rook's move, promotion.
class ChessControllerI {
 public:
  virtual void CapturePiece(Square square) = 0;
  virtual void MakeMove(Square from, Square to) = 0;
  virtual void PromotePiece(Square square) = 0;

 protected:
  ~ChessControllerI() = default;
};

// The position of a chess screen, and the computer that plays Black in it. For the main thread: the search alone runs
// on another one, with a copy of the position and its own share in the search object, so it may outlive all this.
class ChessEngine : EventHandler {
 public:
  // Without a book the computer thinks from the first move on.
  ChessEngine(ChessControllerI& controller, std::optional<OpeningDatabase> openingMoves);
  ChessEngine(const ChessEngine&) = delete;

  // Whoever restores another position lays out the pieces anew.
  Board board;

  // Throws for an empty square.
  std::vector<Chess2Move> GetPossibleMoves(Square from) const;
  // False, and nothing happens, when it is not allowed.
  bool MakeUserMove(Square from, Square to) { return Play(board.EncodeMove(from, to)); }

  // From the book or by a search; `floatHandicap` runs from 0, the best move, to 1. Who drops the answer need not wait.
  std::future<MoveCode> ChooseCPUMove(float floatHandicap, Difficulty difficulty);
  // After a move that is not allowed, the user is to move.
  bool DoMove(MoveCode move);
  // Both in turn, for those who can wait for the search.
  bool MakeCPUMove(float floatHandicap, Difficulty difficulty) {
    return DoMove(ChooseCPUMove(floatHandicap, difficulty).get());
  }

 private:
  bool Play(MoveCode move);
  MoveCode GetOpeningMove(Difficulty difficulty) const;

  void OnMovePiece(Square from, Square to) override { controller.MakeMove(from, to); }
  void OnCapturedPiece(Square square) override { controller.CapturePiece(square); }
  void OnPromotion(Square square) override { controller.PromotePiece(square); }

  ChessControllerI& controller;
  std::optional<OpeningDatabase> openingMoves;
  // Made for the first search.
  std::shared_ptr<AlphaBeta2> alphaBeta2;
};

}  // namespace Chess
