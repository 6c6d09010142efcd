#pragma once

#include "engine/base/Random.h"

namespace Chess::Utility {

// An unpredictable random number. Not for the Zobrist keys, which must never change.
inline std::uint64_t GetPseudoRandomNumber() {
  std::uint64_t number = 0;
  Random::FillStrongly(std::as_writable_bytes(std::span(&number, 1)));
  return number;
}

}  // namespace Chess::Utility
