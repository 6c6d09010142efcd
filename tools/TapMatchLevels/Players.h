#pragma once

#include "Games/Separate/64_TAPMATCH/Level.h"
#include "engine/base/Random.h"

// Simulated players. They know what a person sees: the free tiles and the pictures of half covered ones.
enum class Skill {
  // Finishes triples, else takes what matches the tray or what is free most often.
  Novice,
  // Keeps room in the tray and prefers taps that open useful tiles.
  Careful
};

struct Game {
  bool isWon;
  // The fewest tiles there were to choose from while many were left.
  int fewestChoices;
};

Game Play(TapMatch::Level& level, Skill skill, Random& random);
