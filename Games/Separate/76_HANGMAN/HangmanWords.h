#pragma once

#include <string>
#include <vector>

#include "foundation/Difficulty.h"

namespace Hangman {

// The words to guess in a language, the easiest first, in small letters without accents.
std::vector<std::string> LoadWords(Language language);
// The resource that holds them.
std::string WordsFileName(Language language);

}  // namespace Hangman
