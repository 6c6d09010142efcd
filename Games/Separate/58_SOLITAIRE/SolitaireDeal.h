#pragma once

#include <cstdint>
#include <vector>

#include "toolkit/cards/CardInfo.h"

namespace Solitaire {

// The simple random number generator with which the deals are shuffled.
struct GreenRandom {
  std::uint32_t seed = 0;

  std::uint32_t Next() { return seed = std::uint32_t(std::uint64_t(seed) * 16807 % 2147483647); }
};

// The 52 cards of a numbered deal in the order in which they are dealt. The same number always gives the same deal.
std::vector<CardInfo> ShuffleGreenFelt(std::uint32_t seed);

}  // namespace Solitaire
