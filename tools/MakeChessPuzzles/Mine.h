#pragma once

#include <string>

// Plays games between imperfect players and writes down every mistake that has exactly one good answer: a line of text
// for each with the position before the mistake, the moves from the mistake on, and how the judge saw the player's
// moves. The same seed gives the same games.
std::string MinePuzzles(const std::string& judgeProgram, int firstSeed, int games);
