#pragma once

#include <optional>

#include "Games/Separate/75_WORDFINDER/Crossword.h"
#include "tools/Words/Wheels.h"

// Lays the words of a wheel out as a crossword of at most `largestSide` columns and rows: the most compact and square
// of many attempts. None when the words don't fit together.
std::optional<Wordfinder::Crossword> LayOut(const Wheel& wheel, int largestSide, Random& random);
