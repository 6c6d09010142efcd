#pragma once

#include "Games/Separate/64_TAPMATCH/Level.h"
#include "engine/base/Random.h"

// Simulated players, who only know what a person sees: the free tiles, and the pictures of partly covered ones.
enum class Skill {
  // Completes triples, or else takes tiles that match the tray or are free most often.
  Novice,
  // Keeps room in the tray and prefers taps that open useful tiles.
  Careful
};

struct Game {
  bool isWon;
  // The smallest number of free tiles while there were still many left.
  int fewestChoices;
};

Game Play(TapMatch::Level& level, Skill skill, Random& random);
