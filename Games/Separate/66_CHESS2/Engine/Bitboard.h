#pragma once

#include <array>
#include <bit>
#include <cstdint>

namespace Chess {

// Squares run from a1 = 0 along the ranks to h8 = 63; bit n of a bitboard is square n.
using Square = int;
using Bitboard = std::uint64_t;

constexpr Square SquareAt(int file, int rank) { return file + 8 * rank; }
constexpr int FileOf(Square square) { return square & 7; }
constexpr int RankOf(Square square) { return square >> 3; }
constexpr Bitboard BitOf(Square square) { return Bitboard(1) << square; }

constexpr Square LowestSquare(Bitboard board) { return std::countr_zero(board); }
constexpr Square HighestSquare(Bitboard board) { return 63 - std::countl_zero(board); }

// The squares of a bitboard in ascending order: for (Square square : SquaresOf(board)).
class SquaresOf {
 public:
  explicit constexpr SquaresOf(Bitboard board) : rest(board) {}
  constexpr SquaresOf begin() const { return *this; }
  constexpr SquaresOf end() const { return SquaresOf(0); }
  constexpr Square operator*() const { return LowestSquare(rest); }
  constexpr SquaresOf& operator++() {
    rest &= rest - 1;
    return *this;
  }
  constexpr bool operator!=(const SquaresOf& other) const { return rest != other.rest; }

 private:
  Bitboard rest;
};

constexpr Bitboard RANK_1 = 0xFF;
constexpr Bitboard FILE_A = 0x0101010101010101;
constexpr Bitboard NOT_FILE_A = ~FILE_A;
constexpr Bitboard NOT_FILE_H = ~(FILE_A << 7);
constexpr Bitboard RankMask(int rank) { return RANK_1 << 8 * rank; }

}  // namespace Chess
