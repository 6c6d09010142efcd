#pragma once

#include <string>

#include "Games/Separate/66_CHESS2/Engine/Bitboard.h"
#include "Games/Separate/66_CHESS2/Engine/Piece.h"

namespace Chess {

// The remaining rights to castle, and the square that a pawn has just passed over with a double step.
class CastlingAndEnPassantRights {
 public:
  enum Castling : std::uint8_t { BLACK_KING_SIDE = 1, BLACK_QUEEN_SIDE = 2, WHITE_KING_SIDE = 4, WHITE_QUEEN_SIDE = 8 };
  static constexpr Square NO_SQUARE = -1;

  bool operator==(const CastlingAndEnPassantRights&) const = default;

  bool CanCastle(Castling right) const { return castling & right; }
  std::uint8_t Castlings() const { return castling; }
  void EnableCastlingRights(int mask) { castling = std::uint8_t(castling | mask); }
  void DisableCastlingRights(int mask) { castling = std::uint8_t(castling & ~mask); }

  bool HasEnPassantSquare() const { return enPassantSquare != NO_SQUARE; }
  Square EnPassantSquare() const { return enPassantSquare; }
  // The square as a bitboard, empty when there is none.
  Bitboard EnPassantTarget() const { return HasEnPassantSquare() ? BitOf(enPassantSquare) : 0; }
  void SetEnPassantSquare(Square square) { enPassantSquare = std::int8_t(square); }
  void ResetEnPassantSquare() { enPassantSquare = NO_SQUARE; }

 private:
  std::uint8_t castling = 15;
  std::int8_t enPassantSquare = NO_SQUARE;
};

// A position as a plain value: where everything stands and what may happen next.
struct BoardState {
  std::array<Bitboard, 13> pieceToBitboard{};  // by Piece::Index
  std::uint64_t zobristHash = 0;
  std::array<Piece, 64> squareToPiece{};
  CastlingAndEnPassantRights castlingAndEnPassant;
  std::int8_t sideToMove = WHITE;

  bool operator==(const BoardState&) const = default;
  // The position in Forsyth-Edwards notation. Moves are not counted here, so the counters are always 0 and 1.
  std::string ToFenString() const;
};

}  // namespace Chess
