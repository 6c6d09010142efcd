#pragma once

#include <array>
#include <filesystem>
#include <string>
#include <vector>

#include "foundation/Difficulty.h"

// A word that games may show.
struct Word {
  std::string spelling;     // as a dictionary prints it
  bool isForHangman;        // a noun in its dictionary form
  bool isHeadword = false;  // no mere form of another word, as far as known
};

inline constexpr std::array ALL_LANGUAGES = {Language::English, Language::German,  Language::French,
                                             Language::Italian, Language::Spanish, Language::Portuguese};

// The lines of a text file, without empty ones and comments.
std::vector<std::string> ReadLines(const std::filesystem::path& file);

// All words that games may show in a language, in alphabetical order. They were read one by one and stand in the folder
// `lists` beside this file.
std::vector<Word> ReviewedWords(Language language);

// Words that only a part of those who speak the language know. Players may try them, but never have to find them.
std::vector<Word> RegionalWords(Language language);

// The same words, the most common first. `sources` is the folder that fetch-sources.sh filled.
std::vector<Word> RankedWords(const std::filesystem::path& sources, Language language);
