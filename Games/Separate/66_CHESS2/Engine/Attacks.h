/*
 * Works out attacks from tables that are filled at compile time. Knights and kings need just a
 * lookup, while rooks, bishops and queens combine rays that are cut off at the first piece in the
 * way. Pawns are handled as a whole set by shifting the bitboard. A square must lie in 0 to 63, as
 * it is used as an index without a check.
 */
#pragma once

#include "Games/Separate/66_CHESS2/Engine/Bitboard.h"

// The squares that a piece attacks, including those with pieces of its own side.

namespace Chess {

namespace Tables {

constexpr Bitboard Ray(Square from, int dx, int dy) {
  Bitboard ray = 0;
  int x = FileOf(from) + dx, y = RankOf(from) + dy;
  // File and rank are checked separately, so a ray ends at the edge instead of running on from h
  // to a. `from` itself is not part of it.
  for (; x >= 0 && x < 8 && y >= 0 && y < 8; x += dx, y += dy) ray |= BitOf(SquareAt(x, y));
  return ray;
}

constexpr std::array<Bitboard, 64> Rays(int dx, int dy) {
  std::array<Bitboard, 64> rays{};
  for (Square from = 0; from < 64; ++from) rays[from] = Ray(from, dx, dy);
  return rays;
}

constexpr std::array<Bitboard, 64> Steps(std::array<std::array<int, 2>, 8> steps) {
  std::array<Bitboard, 64> targets{};
  for (Square from = 0; from < 64; ++from)
    for (auto [dx, dy] : steps) {
      int x = FileOf(from) + dx, y = RankOf(from) + dy;
      if (x >= 0 && x < 8 && y >= 0 && y < 8) targets[from] |= BitOf(SquareAt(x, y));
    }
  return targets;
}

// These four directions add 1, 9, 8 and 7 to the square number, and the four below subtract as
// much. This decides whether the nearest piece is the lowest or the highest bit.
inline constexpr auto EAST = Rays(1, 0), NORTH_EAST = Rays(1, 1), NORTH = Rays(0, 1), NORTH_WEST = Rays(-1, 1);
inline constexpr auto WEST = Rays(-1, 0), SOUTH_WEST = Rays(-1, -1), SOUTH = Rays(0, -1), SOUTH_EAST = Rays(1, -1);
inline constexpr auto KNIGHT = Steps({{{1, 2}, {2, 1}, {2, -1}, {1, -2}, {-1, -2}, {-2, -1}, {-2, 1}, {-1, 2}}});
inline constexpr auto KING = Steps({{{1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}}});

// A ray up to and including the first occupied square. Rays towards higher squares are empty on h8, those towards lower
// ones on a1, so these corners can stand for "nothing in the way".
constexpr Bitboard GetPositiveRayAttacks(Bitboard occupied, const std::array<Bitboard, 64>& rays, Square from) {
  // The blocker's ray is part of the ray from `from`, so XOR removes exactly the squares behind
  // the blocker. From d4 with a piece on d6, d5 to d8 without d7 and d8 leaves d5 and d6.
  return rays[from] ^ rays[LowestSquare((rays[from] & occupied) | BitOf(63))];
}
constexpr Bitboard GetNegativeRayAttacks(Bitboard occupied, const std::array<Bitboard, 64>& rays, Square from) {
  return rays[from] ^ rays[HighestSquare((rays[from] & occupied) | BitOf(0))];
}

// The tables must not be swapped: on a ray towards lower squares, the lowest bit is the farthest
// piece, not the nearest.
constexpr Bitboard BothWays(Bitboard occupied, const std::array<Bitboard, 64>& positive,
                            const std::array<Bitboard, 64>& negative, Square from) {
  return GetPositiveRayAttacks(occupied, positive, from) | GetNegativeRayAttacks(occupied, negative, from);
}

}  // namespace Tables

constexpr Bitboard GetKnightAttacks(Square from) { return Tables::KNIGHT[from]; }
constexpr Bitboard GetKingAttacks(Square from) { return Tables::KING[from]; }

constexpr Bitboard GetFileAttacks(Bitboard occupied, Square from) {
  return Tables::BothWays(occupied, Tables::NORTH, Tables::SOUTH, from);
}
constexpr Bitboard GetRankAttacks(Bitboard occupied, Square from) {
  return Tables::BothWays(occupied, Tables::EAST, Tables::WEST, from);
}
constexpr Bitboard GetDiagonalAttacks(Bitboard occupied, Square from) {
  return Tables::BothWays(occupied, Tables::NORTH_EAST, Tables::SOUTH_WEST, from);
}
constexpr Bitboard GetAntiDiagonalAttacks(Bitboard occupied, Square from) {
  return Tables::BothWays(occupied, Tables::NORTH_WEST, Tables::SOUTH_EAST, from);
}

constexpr Bitboard GetRookAttacks(Bitboard occupied, Square from) {
  return GetFileAttacks(occupied, from) | GetRankAttacks(occupied, from);
}
constexpr Bitboard GetBishopAttacks(Bitboard occupied, Square from) {
  return GetDiagonalAttacks(occupied, from) | GetAntiDiagonalAttacks(occupied, from);
}
constexpr Bitboard GetQueenAttacks(Bitboard occupied, Square from) {
  return GetRookAttacks(occupied, from) | GetBishopAttacks(occupied, from);
}

constexpr Bitboard GetAttacksForWhitePawn(Bitboard pawns) {
  // A step over the side would reappear at the other edge: h2 (15) + 9 is a4 (24), and a2 (8) + 7
  // is h2 (15). The masks drop these squares.
  return (pawns << 9 & NOT_FILE_A) | (pawns << 7 & NOT_FILE_H);
}
constexpr Bitboard GetAttacksForBlackPawn(Bitboard pawns) {
  // Here h7 (55) - 7 would be a7 (48), and a7 (48) - 9 would be h5 (39).
  return (pawns >> 7 & NOT_FILE_A) | (pawns >> 9 & NOT_FILE_H);
}

}  // namespace Chess
