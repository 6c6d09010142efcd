#pragma once

#include <algorithm>

// The place in a list of levels that belongs to a player's level number; both count from 0. Past the end, levels 250 to
// 499 come again and again: the first ones would be too easy by then.
constexpr int LevelIndex(int number, int count) {
  constexpr int CYCLE = 250;
  number = std::max(number, 0);
  return number < count ? number : (number % CYCLE + CYCLE) % count;
}
