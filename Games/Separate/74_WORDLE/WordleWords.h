#pragma once

#include <string>
#include <vector>

#include "foundation/Difficulty.h"

namespace Wordle {

// The words of one language, in small letters without accents, as the keyboard has no others.
struct WordleWords {
  std::vector<std::string> solutions;   // the easiest first
  std::vector<std::string> validWords;  // what a player may guess, in alphabetical order

  static WordleWords Load(Language language);
  // The resource with the solutions (`common`) or with all valid words (`all`).
  static std::string FileName(Language language, const std::string& kind);

  // Whether a guess is a word. Capitals don't matter.
  bool IsValidWord(const std::string& guess) const;
};

}  // namespace Wordle
