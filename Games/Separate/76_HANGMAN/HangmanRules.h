#pragma once

#include <optional>
#include <set>
#include <string>

#include "engine/base/Random.h"
#include "shell/match/BaseStatistics.h"

// The player guesses the letters of a hidden word. Every wrong letter adds a part to the drawing, and the last part
// loses the game.
namespace Hangman {

// How easy and how generous a difficulty is.
struct Settings {
  int extraEasiness;                                // how much easy words are preferred, see WordCommon::SelectWord
  int startStage = 0;                               // parts drawn from the beginning
  int numWrongLettersToGiveAtStartOfEachLevel = 0;  // crossed out from the beginning
  int startShowCorrectLetters = 0;                  // if above 0, one letter is shown from the beginning
  int startNumHints = 0;
  int extraHintEvery = 0;  // solved words per free hint; 0 for no free hints

  // Words have up to seven letters on Easy, and up to eight otherwise.
  int longestWord = 8;
};
constexpr Settings EASY{.extraEasiness = 8,
                        .numWrongLettersToGiveAtStartOfEachLevel = 3,
                        .startShowCorrectLetters = 1,
                        .startNumHints = 3,
                        .extraHintEvery = 3,
                        .longestWord = 7};
constexpr Settings MEDIUM{.extraEasiness = 3,
                          .startStage = 1,
                          .numWrongLettersToGiveAtStartOfEachLevel = 2,
                          .startNumHints = 2,
                          .extraHintEvery = 4};
constexpr Settings HARD{.extraEasiness = 1, .startStage = 2, .startNumHints = 1, .extraHintEvery = 5};

// The state of one word, from the first guess to the last.
class Round {
 public:
  enum class Outcome { AlreadyGuessed, Correct, Solved, Incorrect, Lost };

  // `word` has capital letters; the drawing has `stages` parts.
  Round(std::string word, int startStage, int stages) : word(std::move(word)), stage(startStage), stages(stages) {}

  const std::string& Word() const { return word; }
  int Stage() const { return stage; }  // parts drawn
  const std::set<char>& IncorrectGuesses() const { return incorrectGuesses; }
  bool IsShown(char letter) const { return correctGuesses.contains(letter); }
  bool IsSolved() const;
  bool IsLost() const { return stage >= stages; }
  bool IsOver() const { return IsSolved() || IsLost(); }

  Outcome Guess(char letter);
  // Removes the last part of the complete drawing.
  void UseExtraLife() { --stage; }
  // Returns a random hidden letter, preferably one that occurs only once. Returns nothing if all are shown.
  std::optional<char> LetterForHint(Random& random = Random::Get()) const;

 private:
  std::string word;
  int stage, stages;
  std::set<char> correctGuesses, incorrectGuesses;
};

// The data that is saved for each difficulty. The names are part of the saved format.
struct StateForDiff : WordGameStatistics {
  int numHintsRemaining = 0;
  int puzzlesTillNextHint = 0;

  StateForDiff() = default;
  explicit StateForDiff(const Settings& settings)
      : numHintsRemaining(settings.startNumHints), puzzlesTillNextHint(settings.extraHintEvery) {}

  // Adds a word to the record. If it isn't solved, it counts as lost. Returns whether the player gets a free hint for
  // it.
  bool FinishWord(const Round& round, const Settings& settings);
  // Call this if the player continues with a word that was counted as lost.
  void TakeBackFail() { totalFails = std::max(0, totalFails - 1); }

  JSON_MEMBERS(totalSuccesses, totalFails, totalGuesses, bestGuesses, numHintsRemaining, puzzlesTillNextHint)
};

}  // namespace Hangman
