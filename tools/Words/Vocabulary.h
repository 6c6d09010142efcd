#pragma once

#include <array>
#include <filesystem>
#include <string>
#include <vector>

#include "foundation/Difficulty.h"

// A word of the lists.
struct Word {
  std::string spelling;     // as in a dictionary
  bool isForHangman;        // a noun in its dictionary form
  bool isHeadword = false;  // not just an inflected form of another word, as far as known
};

inline constexpr std::array ALL_LANGUAGES = {Language::English, Language::German,  Language::French,
                                             Language::Italian, Language::Spanish, Language::Portuguese};

// The lines of a text file, without empty ones and comments.
std::vector<std::string> ReadLines(const std::filesystem::path& file);

// All words that games may show in a language, in the order of their code points. They were reviewed one by one, and
// are in the folder `lists` next to this file.
std::vector<Word> ReviewedWords(Language language);

// Words that only some speakers of the language know. Players may try them, but never have to find them.
std::vector<Word> RegionalWords(Language language);

// The reviewed words, starting with the most common. `sources` is the folder created by fetch-sources.sh.
std::vector<Word> RankedWords(const std::filesystem::path& sources, Language language);
