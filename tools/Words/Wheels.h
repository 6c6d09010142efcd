#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "tools/Words/Vocabulary.h"

// A word as crosswords print it. `rank` counts from the most common one.
struct CrosswordWord {
  std::u32string letters;
  int rank;
};

// The words that can stand in crosswords, the most common first, each spelling once.
std::vector<CrosswordWord> CrosswordVocabulary(std::span<const Word> vocabulary, Language language);

// What makes a good set of letters for one difficulty.
struct WheelRules {
  int fewestLetters, mostLetters;
  int fewestWords, mostWords;
  int wheelRank;     // how common the word is that uses all letters
  int expectedRank;  // players expect every word up to this one in the grid
  int triedRank;     // of the words between that one and this one, only a few may be missing
  int mostLeftOut;
};

// Letters that spell a handful of common words and hardly any that people would try in vain.
struct Wheel {
  std::vector<CrosswordWord> words;  // the first one uses all letters
};

std::vector<Wheel> FindWheels(std::span<const CrosswordWord> vocabulary, const WheelRules& rules);
