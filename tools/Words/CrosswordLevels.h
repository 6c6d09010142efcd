#pragma once

#include <vector>

#include "Games/Separate/75_WORDFINDER/Crossword.h"
#include "tools/Words/Wheels.h"

// What the crosswords of a difficulty are like.
struct CrosswordKind {
  WheelRules wheel;
  int largestSide;  // columns and rows

  static CrosswordKind Of(Difficulty difficulty);
};

// How soon a list of levels gets harder.
struct LevelCurve {
  double plateau;   // which part of the levels, from the easiest 0 to the hardest 1, is played in the long run
  double exponent;  // below 1 the first levels get harder sooner
};

// All crosswords of a kind that the words allow, the easiest first.
std::vector<Wordfinder::Crossword> MakeCrosswords(const CrosswordVocabulary& vocabulary, const CrosswordKind& kind);

// The order in which they are played: harder and harder up to level 250, then up and down around the plateau.
std::vector<Wordfinder::Crossword> InPlayingOrder(std::span<const Wordfinder::Crossword> crosswords, LevelCurve curve);

// Those of the crosswords that no level is made of.
std::vector<Wordfinder::Crossword> Without(std::span<const Wordfinder::Crossword> levels,
                                           std::vector<Wordfinder::Crossword> crosswords);

// Levels that were made before some words were taken off the lists. Those with such a word, and those that the next
// difficulty has as well, give way to unused crosswords that are about as hard. All others stay where they are: what a
// player has reached is kept as a number.
std::vector<Wordfinder::Crossword> Renewed(std::vector<Wordfinder::Crossword> levels,
                                           const CrosswordVocabulary& vocabulary,
                                           std::span<const Wordfinder::Crossword> harderLevels,
                                           std::span<const Wordfinder::Crossword> crosswords);
