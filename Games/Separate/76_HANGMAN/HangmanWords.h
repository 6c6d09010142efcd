#pragma once

#include <string>
#include <vector>

#include "foundation/Difficulty.h"

namespace Hangman {

// The words to guess in a language, in lower case and without accents, starting with the easiest.
std::vector<std::string> LoadWords(Language language);
// The name of the resource that contains them.
std::string WordsFileName(Language language);

}  // namespace Hangman
