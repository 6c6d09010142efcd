#pragma once

#include "Games/Separate/66_CHESS2/Engine/Board.h"

namespace Chess {

// A move as people write it, with the side that makes it and what a pawn becomes. Boards and the search only use a
// MoveCode, and always promote to a queen.
struct Move {
  Move(Side side, Square from, Square to, Piece promotedPiece = Piece::None)
      : side(side), StartPosition(from), EndPosition(to), PromotedPiece(promotedPiece) {}
  // Reads a text like "e2e4" or "e7e8n". Throws std::invalid_argument for an unknown fifth letter.
  Move(Side side, std::string_view longAlgebraicNotation);

  Side side;
  Square StartPosition, EndPosition;
  Piece PromotedPiece;

  int HashKey() const { return StartPosition * 256 + EndPosition; }
  bool IsPawnPromotion() const { return PromotedPiece != Piece::None; }
  std::string ToString() const { return ConvertMoveToAlgebraicNotation(StartPosition, EndPosition); }
};

}  // namespace Chess
