#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace Chess {

// White or Black; the other side is the negated value.
using Side = int;
constexpr Side WHITE = 1;
constexpr Side BLACK = -1;

// The content of a square: a kind of piece and its side, or nothing.
struct Piece {
  std::int8_t number = 0;  // king 1, queen 2, rook 3, bishop 4, knight 5, pawn 6; negative for Black; 0 for nothing

  static const Piece None, WhiteKing, WhiteQueen, WhiteRook, WhiteBishop, WhiteKnight, WhitePawn;
  static const Piece BlackKing, BlackQueen, BlackRook, BlackBishop, BlackKnight, BlackPawn;

  constexpr bool operator==(const Piece&) const = default;
  // The index of its bitboard in BoardState::pieceToBitboard.
  constexpr int Index() const { return number + 6; }
  constexpr bool IsSameSide(Side side) const { return side * number > 0; }
  // The white piece of the same kind.
  constexpr Piece Kind() const { return {std::int8_t(number < 0 ? -number : number)}; }
  constexpr Piece Of(Side side) const { return {std::int8_t(Kind().number * side)}; }
  // For the log.
  std::string ToString() const { return std::to_string(number); }
};

inline constexpr Piece Piece::None{0};
inline constexpr Piece Piece::WhiteKing{1}, Piece::WhiteQueen{2}, Piece::WhiteRook{3};
inline constexpr Piece Piece::WhiteBishop{4}, Piece::WhiteKnight{5}, Piece::WhitePawn{6};
inline constexpr Piece Piece::BlackKing{-1}, Piece::BlackQueen{-2}, Piece::BlackRook{-3};
inline constexpr Piece Piece::BlackBishop{-4}, Piece::BlackKnight{-5}, Piece::BlackPawn{-6};

// The kinds in the order in which moves are generated.
inline constexpr std::array PIECE_KINDS{Piece::WhitePawn, Piece::WhiteKnight, Piece::WhiteBishop,
                                        Piece::WhiteRook, Piece::WhiteQueen,  Piece::WhiteKing};

}  // namespace Chess
