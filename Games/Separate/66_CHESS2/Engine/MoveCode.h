#pragma once

#include <cstdint>

#include "Games/Separate/66_CHESS2/Engine/Bitboard.h"

namespace Chess {

// A move in 16 bits: from square, to square and what is special about it. NO_MOVE is 0.
using MoveCode = std::uint16_t;
constexpr MoveCode NO_MOVE = 0;

// The lowest four bits of a move code.
enum MoveFlags {
  KING_SIDE_CASTLE = 2,
  QUEEN_SIDE_CASTLE = 3,
  CAPTURE = 4,
  EN_PASSANT = 5,
  PROMOTION = 8,  // always to a queen; also with CAPTURE
};

constexpr MoveCode ComposeMove(Square from, Square to, int flags) { return MoveCode(from << 10 | to << 4 | flags); }
constexpr Square GetFromSquare(MoveCode move) { return move >> 10; }
constexpr Square GetToSquare(MoveCode move) { return move >> 4 & 63; }
constexpr int GetFlags(MoveCode move) { return move & 15; }

constexpr bool IsCapture(MoveCode move) { return move & CAPTURE; }
constexpr bool IsEnPassant(MoveCode move) { return (move & EN_PASSANT) == EN_PASSANT; }
constexpr bool IsPromo(MoveCode move) { return move & PROMOTION; }
constexpr bool IsKingSideCastle(MoveCode move) { return GetFlags(move) == KING_SIDE_CASTLE; }
constexpr bool IsQueenSideCastle(MoveCode move) { return GetFlags(move) == QUEEN_SIDE_CASTLE; }

}  // namespace Chess
