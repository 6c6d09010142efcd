#pragma once

#include <cstdint>

// A player's progress in a game with levels. The members must keep their names, as they are stored under them.
struct LevelProgress {
  int level = 0;  // counts from 0
  int numHintsRemaining = 0;
  // These belong to the current level. The time is the one played up to the last save.
  std::int64_t timeSoFarOnThisPuzzleMs = 0;
  int hintsUsed = 0;
};
