#pragma once

#include <stdexcept>
#include <string>

#include "Games/Separate/66_CHESS2/Engine/Bitboard.h"

// Bitboards as texts that one can look at. For tests.
namespace Chess::TestingHelper {

// From h8 down to a1.
inline std::string BitboardToBinaryString(Bitboard board) {
  std::string text;
  for (Square square = 63; square >= 0; --square) text += board & BitOf(square) ? '1' : '0';
  return text;
}

// A line for each rank, from the eighth down, with the h file on the left.
inline std::string BinaryToBoardString(const std::string& binary) {
  if (binary.size() != 64) throw std::invalid_argument("Binary string not 64 characters long.");
  std::string text;
  for (int line = 0; line < 8; ++line) text += binary.substr(8 * line, 8) + "\n";
  return text;
}

inline std::string BitboardToBoardString(Bitboard board) { return BinaryToBoardString(BitboardToBinaryString(board)); }

}  // namespace Chess::TestingHelper
