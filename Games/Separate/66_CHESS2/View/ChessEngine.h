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
  // False if the move would leave the mover's own king in check.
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

// The position on a chess screen, and the computer that plays Black. For use on the main thread. Only the search runs
// on another one, with a copy of the position and a shared pointer to the search object, so it may outlive the engine.
class ChessEngine : EventHandler {
 public:
  // Without a book the computer thinks from the first move on.
  ChessEngine(ChessControllerI& controller, std::optional<OpeningDatabase> openingMoves);
  ChessEngine(const ChessEngine&) = delete;

  // If another position is restored, the pieces on the screen have to be laid out again.
  Board board;

  // Throws for an empty square.
  std::vector<Chess2Move> GetPossibleMoves(Square from) const;
  // Returns false and does nothing if the move is not allowed.
  bool MakeUserMove(Square from, Square to) { return Play(board.EncodeMove(from, to)); }

  // Chooses a move from the opening book or by a search. `floatHandicap` runs from 0, the best move, to 1, the worst.
  // The future can be dropped without waiting for it.
  std::future<MoveCode> ChooseCPUMove(float floatHandicap, Difficulty difficulty);
  // If the move is not allowed, it returns false, and it is the user's turn.
  bool DoMove(MoveCode move);
  // Chooses and makes a move. Blocks until the search is over.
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
  // Created for the first search.
  std::shared_ptr<AlphaBeta2> alphaBeta2;
};

}  // namespace Chess
