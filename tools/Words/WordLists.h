#pragma once

#include <filesystem>
#include <span>
#include <string>
#include <vector>

#include "tools/Words/Vocabulary.h"

// The answers of the five-letter game, starting with the easiest.
std::vector<std::string> FiveLetterAnswers(std::span<const Word> vocabulary, Language language);
// All words of five letters that a player may try, including the answers, in alphabetical order.
std::vector<std::string> FiveLetterGuesses(const std::filesystem::path& sources, Language language);
// The words for hangman, starting with the easiest.
std::vector<std::string> HangmanWords(std::span<const Word> vocabulary, Language language);
