#pragma once

#include <filesystem>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "tools/Words/Vocabulary.h"

// Words that are kept out by hand, from the folder `lists` beside this file.
struct Exclusions {
  std::set<std::string> rude;  // no game shows them
  std::set<std::string> odd;   // names, slang, foreign or disputed spellings

  static Exclusions Load(Language language);
  bool Has(const std::string& spelling) const;
};

// Words that hangman leaves out, in plain letters: nouns in a dictionary, but not in anybody's mind.
std::set<std::string> UnguessableWords(Language language);

// Possible answers of the five-letter game, the easiest first.
std::vector<std::string> FiveLetterAnswers(std::span<const Word> vocabulary, Language language);
// Everything of five letters that a player may try, the answers among it, in alphabetical order.
std::vector<std::string> FiveLetterGuesses(const std::filesystem::path& sources, Language language,
                                           std::span<const std::string> answers);
// Words for hangman, the easiest first.
std::vector<std::string> HangmanWords(std::span<const Word> vocabulary, Language language);
