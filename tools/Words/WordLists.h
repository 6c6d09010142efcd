#pragma once

#include <filesystem>
#include <span>
#include <string>
#include <vector>

#include "tools/Words/Vocabulary.h"

// Possible answers of the five-letter game, the easiest first.
std::vector<std::string> FiveLetterAnswers(std::span<const Word> vocabulary, Language language);
// Everything of five letters that a player may try, the answers among it, in alphabetical order.
std::vector<std::string> FiveLetterGuesses(const std::filesystem::path& sources, Language language);
// Words for hangman, the easiest first.
std::vector<std::string> HangmanWords(std::span<const Word> vocabulary, Language language);
