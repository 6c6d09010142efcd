#pragma once

#include <string>
#include <vector>

#include "foundation/Difficulty.h"

namespace Wordle {

// The words of one language, in lower case and without accents, as the keyboard has no accented letters.
struct WordleWords {
  std::vector<std::string> solutions;   // the easiest first
  std::vector<std::string> validWords;  // all possible guesses, in alphabetical order

  static WordleWords Load(Language language);
  // The name of the resource with the solutions (`common`) or with all valid words (`all`).
  static std::string FileName(Language language, const std::string& kind);

  // Whether the guess is a valid word. Case doesn't matter.
  bool IsValidWord(const std::string& guess) const;
};

}  // namespace Wordle
