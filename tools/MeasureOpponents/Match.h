#pragma once

#include "foundation/Difficulty.h"

// A simple player who stands in for a person. A beginner overlooks much and plays at random every other time, an
// average one sees what is one move away, and a good one looks three moves ahead, aims well or reacts fast.
enum class Strength { Beginner, Average, Good };

struct Tally {
  int computer = 0, player = 0, draws = 0;
};

// So many games against the computer, each of which the player begins. There is a file for each game.
Tally PlayCheckers(Difficulty difficulty, Strength strength, int games);
Tally PlayChess(Difficulty difficulty, Strength strength, int games);
Tally PlayFourInARow(Difficulty difficulty, Strength strength, int games);
Tally PlayMancala(Difficulty difficulty, Strength strength, int games);
Tally PlayMemoryPairs(Difficulty difficulty, Strength strength, int games);
Tally PlayPool(Difficulty difficulty, Strength strength, int games);
Tally PlayTableTennis(Difficulty difficulty, Strength strength, int games);
