#pragma once

#include <cstdint>
#include <vector>

#include "toolkit/cards/CardInfo.h"

namespace Solitaire {

// The 52 cards of a numbered deal in the order in which they are dealt. The same number always gives the same deal.
std::vector<CardInfo> DealOfLevel(std::uint32_t levelNumber);

}  // namespace Solitaire
