#pragma once

#include <cstdlib>
#include <memory>

#include "Games/Separate/66_CHESS2/Engine/MoveCode.h"

namespace Chess {

// The result of searching a position, packed into 64 bits.
class TranspositionEntryData {
 public:
  enum Type { EXACT_VALUE = 1, LOWER_BOUND = 2, UPPER_BOUND = 3 };

  TranspositionEntryData() = default;
  TranspositionEntryData(int score, MoveCode bestMove, int depthSearched, Type type)
      : word(std::uint64_t(score) << 24 | std::uint64_t(bestMove) << 8 | std::uint64_t(depthSearched) << 3 | type) {}
  explicit TranspositionEntryData(std::uint64_t word) : word(word) {}

  bool IsValid() const { return word != 0; }
  Type GetEntryType() const { return Type(word & 7); }
  int GetDepthSearched() const { return word >> 3 & 0x1F; }
  MoveCode GetBestMove() const { return MoveCode(word >> 8); }
  int GetScore() const { return std::int32_t(word >> 24); }
  std::uint64_t Word() const { return word; }

 private:
  std::uint64_t word = 0;
};

// Caches the results for positions that were searched already. All threads share it without locks.
class TranspositionTable {
 public:
  TranspositionTable();

  // Replaces any other entry in the same slot.
  void Add(std::uint64_t zobristHash, TranspositionEntryData data);
  // The result is invalid if the position is not in the table.
  TranspositionEntryData Retrieve(std::uint64_t zobristHash) const;

 private:
  static constexpr std::size_t TABLE_SIZE = 4'200'000;

  // The key is the hash XOR the data: if two threads write an entry at the same time and its halves don't belong
  // together, the key fits no position.
  struct Entry {
    std::uint64_t key, data;
  };
  struct Free {
    void operator()(Entry* entries) const { std::free(entries); }
  };

  std::unique_ptr<Entry[], Free> entries;
};

}  // namespace Chess
