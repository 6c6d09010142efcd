#pragma once

#include <string>

// Plays games between imperfect players, and looks for mistakes that seem to have exactly one good answer. Returns a
// line of text for each, with the position before the mistake, and the mistake. The same seed gives the same games.
std::string MinePuzzles(const std::string& judgeProgram, int firstSeed, int games);
