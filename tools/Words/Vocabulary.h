#pragma once

#include <array>
#include <filesystem>
#include <set>
#include <string>
#include <vector>

#include "foundation/Difficulty.h"

// What the word games need to know of a word.
struct Word {
  // The commonness of words that hardly anybody writes or says.
  static constexpr double UNKNOWN = 2.3;

  std::string spelling;   // as a dictionary prints it
  double commonness = 0;  // the logarithm (base 10) of how often it comes among a billion words
  bool isHeadword = false;
  bool isNoun = false;
};

inline constexpr std::array ALL_LANGUAGES = {Language::English, Language::German,  Language::French,
                                             Language::Italian, Language::Spanish, Language::Portuguese};

// The lines of a text file, without empty ones and comments.
std::vector<std::string> ReadLines(const std::filesystem::path& file);

// Words separated by blanks or line ends, in small letters.
std::set<std::string> ReadWords(const std::filesystem::path& file);

// The words of a language that people meet, the most common first. `sources` is the folder that fetch-sources.sh
// filled.
std::vector<Word> LoadVocabulary(const std::filesystem::path& sources, Language language);
