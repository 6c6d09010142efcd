#pragma once

#include <optional>

#include "Games/Separate/75_WORDFINDER/Crossword.h"
#include "tools/Words/Wheels.h"

// Arranges the words of a wheel in a crossword with at most `largestSide` columns and rows. Returns the best of many
// attempts: one with many crossings that is compact and square. Nothing if the words don't fit together.
std::optional<Wordfinder::Crossword> LayOut(const Wheel& wheel, int largestSide, Random& random);
