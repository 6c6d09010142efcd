#pragma once

#include <cstdint>

// How far a player has come in a game that leads from level to level. The names are stored.
struct LevelProgress {
  int level = 0;  // counts from 0
  int numHintsRemaining = 0;
  // Both of the present level; the time up to the last save.
  std::int64_t timeSoFarOnThisPuzzleMs = 0;
  int hintsUsed = 0;
};
