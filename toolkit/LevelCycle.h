#pragma once

#include <fmt/format.h>

#include <algorithm>
#include <string_view>

#include "foundation/Log.h"

// The index in a list of levels for a player's level number; both count from 0. After the last level, levels 250 to 499
// are repeated, as the first ones would be too easy by then. Lists of fewer than 500 levels repeat others.
constexpr int LevelIndex(int number, int count) {
  constexpr int CYCLE = 250;
  number = std::max(number, 0);
  return number < count ? number : (number % CYCLE + CYCLE) % count;
}

// `label` stands before the player's number in the log.
template <class Levels>
decltype(auto) LevelOfNumber(const Levels& levels, int number, std::string_view label = "level") {
  int count = int(levels.size()), index = count > 0 ? LevelIndex(number, count) : 0;
  if (number >= count) {
    Log::Warning(
        fmt::format("Passed end of levels, so cycling back through previously solved levels - "
                    "{}:{} --> l:{} (levelsSz:{})",
                    label, number, index, count));
  }
  return levels.at(index);
}
