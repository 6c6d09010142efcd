#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "shell/match/BaseStatistics.h"

// The game of the five-letter word: the player guesses, and learns of each letter whether the word has it and where.
namespace Wordle {

constexpr int LETTERS = 5;
constexpr int ROWS = 6;

// What a guess tells about a letter.
enum class Match { Incorrect, WrongSpot, Correct };

struct GuessResult {
  std::array<Match, LETTERS> tiles;
  std::map<char, Match> keys;  // the letters whose keys change

  bool IsSolved() const;
};

// Both words have five capital letters. A letter that stands twice in the guess but once in the word matches once,
// rather in the correct place.
GuessResult Compare(const std::string& guess, const std::string& word);

// How easy and how generous a difficulty is.
struct Settings {
  int extraEasiness;   // of the words
  int startHints = 0;  // letters that are ruled out from the beginning
  int startNumHints = 1;
  // Solved words for the first free hint; each later one takes a word more, up to the maximum.
  int extraHintEveryInitial = 5, extraHintEveryMax = 6;
};
constexpr Settings EASY{.extraEasiness = 6, .startHints = 3}, MEDIUM{.extraEasiness = 2}, HARD{.extraEasiness = 1};

// What is kept for each difficulty and language: the word in play and the player's record. The names are stored.
struct StateForDiff : WordGameStatistics {
  int numHintsRemaining = 0;
  int hintsUsed = 0;  // on this word
  std::string word;
  std::string incorrectHints;             // letters ruled out at the beginning
  std::string correctButUnknownPosHints;  // letters given by hints
  bool gameIsFinished = true;
  int numSolvedSinceLastHintGift = 0;
  std::int64_t timeSoFarOnThisPuzzleMs = 0;
  int currentExtraHintEvery = 0;
  std::vector<std::string> rows;  // what was typed, the present row too
  int rowIndex = 0, columnIndex = 0;

  StateForDiff() = default;
  explicit StateForDiff(const Settings& settings)
      : numHintsRemaining(settings.startNumHints), currentExtraHintEvery(settings.extraHintEveryInitial) {}

  // Whether a board with so many rows can go on with this word. A damaged record can't.
  bool CanBeResumed(int rowCount) const;
  // Whether the player has typed anything for a word that is not over.
  bool IsUnderWay() const { return !gameIsFinished && (rowIndex > 0 || columnIndex > 0); }

  void BeginWord(std::string newWord);
  // The letters in the present row.
  std::string Typed() const { return columnIndex > 0 ? rows[rowIndex] : ""; }
  // These tell whether the row has changed.
  bool EnterLetter(char letter);
  bool DeleteLetter();
  // Judges the present row, which is full, and goes on to the next.
  GuessResult SubmitRow();
  // The letters of the word that were neither guessed nor given by a hint.
  std::string UnknownLetters() const;
  // Gives one of them away, of which there must be some, and takes a hint for it.
  char UseHint(Random& random = Random::Get());

  // Counts the present word, which took `rowIndex` guesses. Whether the player gets a free hint for it.
  bool FinishWord(bool isSolved, const Settings& settings);

  JSON_MEMBERS(totalSuccesses, totalFails, totalGuesses, bestGuesses, numHintsRemaining, hintsUsed, word,
               incorrectHints, correctButUnknownPosHints, gameIsFinished, numSolvedSinceLastHintGift,
               timeSoFarOnThisPuzzleMs, currentExtraHintEvery, rows, rowIndex, columnIndex)
};

}  // namespace Wordle
