#pragma once

#include "foundation/Difficulty.h"

// The strength of a simulated person. In board games, beginners play at random every other time, average players
// consider the computer's answer to their move, and good ones also the move after that. In the other games, stronger
// players remember more, aim better or react faster.
enum class Strength { Beginner, Average, Good };

struct Tally {
  int computer = 0, player = 0, draws = 0;
};

// Each of these plays `games` games against the computer, in which the player always starts. There is a file for each.
Tally PlayCheckers(Difficulty difficulty, Strength strength, int games);
Tally PlayChess(Difficulty difficulty, Strength strength, int games);
Tally PlayFourInARow(Difficulty difficulty, Strength strength, int games);
Tally PlayMancala(Difficulty difficulty, Strength strength, int games);
Tally PlayMemoryPairs(Difficulty difficulty, Strength strength, int games);
Tally PlayPool(Difficulty difficulty, Strength strength, int games);
Tally PlayTableTennis(Difficulty difficulty, Strength strength, int games);
