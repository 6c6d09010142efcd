#pragma once

#include <vector>

#include "Games/Separate/75_WORDFINDER/Crossword.h"
#include "tools/Words/Wheels.h"

// The requirements for the crosswords of a difficulty.
struct CrosswordKind {
  WheelRules wheel;
  int largestSide;  // the largest number of columns, and of rows

  static CrosswordKind Of(Difficulty difficulty);
};

// How quickly the levels get harder.
struct LevelCurve {
  double plateau;   // the difficulty that is reached in the long run, from the easiest level (0) to the hardest (1)
  double exponent;  // below 1 the first levels get harder sooner
};

// All possible crosswords of a kind with these words, starting with the easiest.
std::vector<Wordfinder::Crossword> MakeCrosswords(const CrosswordVocabulary& vocabulary, const CrosswordKind& kind);

// Chooses up to 600 crosswords, and sorts them for playing: they get harder up to level 250, and then vary around the
// plateau.
std::vector<Wordfinder::Crossword> InPlayingOrder(std::span<const Wordfinder::Crossword> crosswords, LevelCurve curve);

// The crosswords that are not used for any level.
std::vector<Wordfinder::Crossword> Without(std::span<const Wordfinder::Crossword> levels,
                                           std::vector<Wordfinder::Crossword> crosswords);

// Updates levels that were created before some words were removed from the lists. Levels with such a word, and those
// that also occur in the next difficulty, are replaced by unused crosswords that are about as hard. All others keep
// their positions, as a player's progress is stored as a number.
std::vector<Wordfinder::Crossword> Renewed(std::vector<Wordfinder::Crossword> levels,
                                           const CrosswordVocabulary& vocabulary,
                                           std::span<const Wordfinder::Crossword> harderLevels,
                                           std::span<const Wordfinder::Crossword> crosswords);
