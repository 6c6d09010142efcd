#pragma once

#include <optional>
#include <string>
#include <vector>

#include "foundation/Difficulty.h"

// The word with only the letters a to z, as on the keyboards of the games. Nothing if that would be another word to
// speakers of the language: German needs its umlauts, Spanish ñ and ü, Portuguese ã, õ and ç, and Italian all accents.
std::optional<std::string> PlainSpelling(const std::string& word, Language language);

// All ways in which a player may type the word on such a keyboard, such as "kase" and "kaese".
std::vector<std::string> TypedSpellings(const std::string& word);

// The word as it appears in crosswords: in capitals, and only with accents that make a separate letter of the alphabet.
// Nothing for words with a sharp s, which has no capital.
std::optional<std::string> CrosswordSpelling(const std::string& word, Language language);
