#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "shell/match/BaseStatistics.h"

// The player guesses a word of five letters, and learns for each letter whether it is in the word, and whether it is in
// the right place.
namespace Wordle {

constexpr int LETTERS = 5;
constexpr int ROWS = 6;

// The result of a guess for one letter.
enum class Match { Incorrect, WrongSpot, Correct };

struct GuessResult {
  std::array<Match, LETTERS> tiles;
  std::map<char, Match> keys;  // the best match of each letter in the guess

  bool IsSolved() const;
};

// Both words have five capital letters. A letter that occurs twice in the guess but once in the word only matches once,
// preferably in the right place.
GuessResult Compare(const std::string& guess, const std::string& word);

// How easy and how generous a difficulty is.
struct Settings {
  int extraEasiness;   // how much easy words are preferred, see WordCommon::SelectWord
  int startHints = 0;  // letters that are ruled out from the beginning
  int startNumHints = 1;
  // The number of solved words for the first free hint. Each further hint takes one word more, up to the maximum.
  int extraHintEveryInitial = 5, extraHintEveryMax = 6;
};
constexpr Settings EASY{.extraEasiness = 6, .startHints = 3}, MEDIUM{.extraEasiness = 2}, HARD{.extraEasiness = 1};

// The data that is saved for each difficulty and language: the current word and the player's record. The names are part
// of the saved format.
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
  std::vector<std::string> rows;  // the submitted guesses, and the letters in the current row
  int rowIndex = 0, columnIndex = 0;

  StateForDiff() = default;
  explicit StateForDiff(const Settings& settings)
      : numHintsRemaining(settings.startNumHints), currentExtraHintEvery(settings.extraHintEveryInitial) {}

  // Whether a board with this many rows can resume the word. It can't if the word is finished or the record is damaged.
  bool CanBeResumed(int rowCount) const;
  // Whether the player has typed anything for a word that isn't finished.
  bool IsUnderWay() const { return !gameIsFinished && (rowIndex > 0 || columnIndex > 0); }

  void BeginWord(std::string newWord);
  // The letters in the current row.
  std::string Typed() const { return columnIndex > 0 ? rows[rowIndex] : ""; }
  // These return whether the row has changed.
  bool EnterLetter(char letter);
  bool DeleteLetter();
  // Evaluates the current row, which must be full, and moves on to the next one.
  GuessResult SubmitRow();
  // The letters of the word that were neither guessed nor given by a hint.
  std::string UnknownLetters() const;
  // Uses a hint to reveal one of the unknown letters. There must be at least one.
  char UseHint(Random& random = Random::Get());

  // Adds the current word, which took `rowIndex` guesses, to the record. Returns whether the player gets a free hint
  // for it.
  bool FinishWord(bool isSolved, const Settings& settings);

  JSON_MEMBERS(totalSuccesses, totalFails, totalGuesses, bestGuesses, numHintsRemaining, hintsUsed, word,
               incorrectHints, correctButUnknownPosHints, gameIsFinished, numSolvedSinceLastHintGift,
               timeSoFarOnThisPuzzleMs, currentExtraHintEvery, rows, rowIndex, columnIndex)
};

}  // namespace Wordle
