#pragma once

#include <optional>
#include <string>
#include <vector>

#include "foundation/Difficulty.h"

// The same word as the letters a to z only, as on the keyboards of the games. None when that would not be the word any
// more for those who speak the language: German keeps its umlauts, Spanish its tilde, Italian its accents.
std::optional<std::string> PlainSpelling(const std::string& word, Language language);

// Every way in which a player may type the word on such a keyboard: "kase" and "kaese".
std::vector<std::string> TypedSpellings(const std::string& word);

// The word as crosswords print it: in capitals, with those accents only that make another letter of the alphabet. None
// for words with a sharp s, which has no capital.
std::optional<std::string> CrosswordSpelling(const std::string& word, Language language);
