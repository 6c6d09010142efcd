#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "tools/Words/Vocabulary.h"

// A word as it appears in crosswords. `rank` is 0 for the most common one.
struct CrosswordWord {
  std::u32string letters;
  int rank;
};

// The words that can be used in crosswords.
class CrosswordVocabulary {
 public:
  // `words` must start with the most common ones. Words that look the same in a crossword only count once.
  CrosswordVocabulary(std::span<const Word> words, Language language);

  std::span<const CrosswordWord> Words() const { return words; }
  // The words that can be spelled with some of these letters.
  std::vector<CrosswordWord> SpelledBy(std::u32string letters) const;

 private:
  // The letters of a word in alphabetical order, and as a set of bits, which excludes most words quickly.
  struct Letters {
    std::u32string sorted;
    std::uint32_t which;

    explicit Letters(std::u32string letters);
    bool Spell(const Letters& word) const;
  };

  std::vector<CrosswordWord> words;
  std::vector<Letters> lettersOfWords;
};

// The requirements for a set of letters at a difficulty.
struct WheelRules {
  int fewestLetters, mostLetters;
  int fewestWords, mostWords;
};

// A set of letters with all words that they spell, so that players never try a common word in vain.
struct Wheel {
  std::vector<CrosswordWord> words;  // the first one uses all letters
};

std::vector<Wheel> FindWheels(const CrosswordVocabulary& vocabulary, const WheelRules& rules);
