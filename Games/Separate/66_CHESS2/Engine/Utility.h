#pragma once

#include "engine/base/Random.h"

namespace Chess::Utility {

// A number that nobody can foretell. Never a key of positions: those have to stay the same.
inline std::uint64_t GetPseudoRandomNumber() {
  std::uint64_t number = 0;
  Random::FillStrongly(std::as_writable_bytes(std::span(&number, 1)));
  return number;
}

}  // namespace Chess::Utility
