#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "tools/Words/Vocabulary.h"

// A word as crosswords print it. `rank` counts from the most common one.
struct CrosswordWord {
  std::u32string letters;
  int rank;
};

// The words that can stand in crosswords.
class CrosswordVocabulary {
 public:
  // `words` begins with the most common ones. Those that look the same in a crossword count once.
  CrosswordVocabulary(std::span<const Word> words, Language language);

  std::span<const CrosswordWord> Words() const { return words; }
  // The words that some of the letters spell.
  std::vector<CrosswordWord> SpelledBy(std::u32string letters) const;

 private:
  // Its letters in alphabetical order, and which of them there are at all: most words are ruled out by that.
  struct Letters {
    std::u32string sorted;
    std::uint32_t which;

    explicit Letters(std::u32string letters);
    bool Spell(const Letters& word) const;
  };

  std::vector<CrosswordWord> words;
  std::vector<Letters> lettersOfWords;
};

// What makes a good set of letters for one difficulty.
struct WheelRules {
  int fewestLetters, mostLetters;
  int fewestWords, mostWords;
};

// Letters and all words that they spell, so that no player tries a common word in vain.
struct Wheel {
  std::vector<CrosswordWord> words;  // the first one uses all letters
};

std::vector<Wheel> FindWheels(const CrosswordVocabulary& vocabulary, const WheelRules& rules);
