#pragma once

#include "Games/Separate/66_CHESS2/Engine/Bitboard.h"
#include "Games/Separate/66_CHESS2/Engine/Piece.h"

// The random numbers whose XOR is the hash of a position. The opening books are looked up by this hash, so the numbers
// must never change.

namespace Chess {

namespace Zobrist {

constexpr int BLACK_TO_MOVE = 768;
constexpr int CASTLING = 769;    // four keys, in the order of the bits of the castling rights
constexpr int EN_PASSANT = 773;  // eight keys, by file

// Knuth's subtractive generator.
class SubtractiveRandom {
 public:
  constexpr explicit SubtractiveRandom(std::int32_t seed) {
    std::int32_t last = 161803398 - seed, next = 1;
    state[55] = last;
    for (int i = 1; i < 55; ++i) {
      int place = 21 * i % 55;
      state[place] = next;
      next = Wrap(last - next);
      last = state[place];
    }
    for (int round = 0; round < 4; ++round)
      for (int i = 1; i < 56; ++i) state[i] = Wrap(state[i] - state[1 + (i + 30) % 55]);
  }

  constexpr std::int32_t Next() {
    first = first == 55 ? 1 : first + 1;
    second = second == 55 ? 1 : second + 1;
    std::int32_t sample = state[first] - state[second];
    if (sample == BIG) --sample;
    return state[first] = Wrap(sample);
  }

 private:
  static constexpr std::int32_t BIG = 2147483647;
  static constexpr std::int32_t Wrap(std::int32_t value) { return value < 0 ? value + BIG : value; }

  std::array<std::int32_t, 56> state{};
  int first = 0, second = 21;
};

constexpr std::array<std::uint64_t, 781> DrawKeys() {
  SubtractiveRandom random(123456);
  std::array<std::uint64_t, 781> keys{};
  for (std::uint64_t& key : keys)
    for (int byte = 0; byte < 8; ++byte) key |= std::uint64_t(random.Next() & 0xFF) << 8 * byte;
  return keys;
}

inline constexpr auto KEYS = DrawKeys();

// Black's kinds from pawn to king come first, then White's; 64 keys each.
constexpr std::uint64_t KeyOf(Piece piece, Square square) {
  int kind = piece.number < 0 ? piece.number + 6 : 12 - piece.number;
  return KEYS[64 * kind + square];
}

}  // namespace Zobrist

}  // namespace Chess
