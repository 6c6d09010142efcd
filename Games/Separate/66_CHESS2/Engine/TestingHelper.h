#pragma once

#include <set>
#include <stdexcept>
#include <string>

#include "Games/Separate/66_CHESS2/Engine/Board.h"

// Readable bitboards and a sample game, for tests.
namespace Chess::TestingHelper {

// One digit for each square, from h8 down to a1.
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

// Plays an opening. Throws when two of its positions have the same hash.
inline void MakeSomeMoves(Board& board) {
  std::set<std::uint64_t> hashes{board.zobristHash};
  for (const char* move : {"e2e4", "e7e5", "g1f3", "b8c6", "f1b5", "a7a6", "b5a4", "g8f6", "e1g1", "f6e4", "d2d4",
                           "b7b5", "a4b3", "d7d5", "d4e5", "c8e6"}) {
    if (!board.MakeUserMove(move)) throw std::invalid_argument(std::string(move) + " can't be played.");
    if (!hashes.insert(board.zobristHash).second) throw std::logic_error("Hash Already Included!!");
  }
}

}  // namespace Chess::TestingHelper
