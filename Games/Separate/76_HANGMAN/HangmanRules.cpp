/*
 * Applies guesses to a round and carries the result into the saved record. Guess sorts a letter
 * into one of two sets, and IsSolved and LetterForHint work from the set of right ones, so one
 * guess reveals a letter in all its places. FinishWord reads the finished round without changing
 * it.
 */
#include "Games/Separate/76_HANGMAN/HangmanRules.h"

#include <fmt/format.h>

#include <algorithm>

#include "foundation/Log.h"

namespace Hangman {

bool Round::IsSolved() const {
  return std::ranges::all_of(word, [this](char letter) { return IsShown(letter); });
}

Round::Outcome Round::Guess(char letter) {
  if (correctGuesses.contains(letter) || incorrectGuesses.contains(letter)) return Outcome::AlreadyGuessed;
  if (word.find(letter) != word.npos) {
    correctGuesses.insert(letter);
    return IsSolved() ? Outcome::Solved : Outcome::Correct;
  }
  incorrectGuesses.insert(letter);
  ++stage;
  return IsLost() ? Outcome::Lost : Outcome::Incorrect;
}

std::optional<char> Round::LetterForHint(Random& random) const {
  constexpr int DRAWS = 61;
  std::string hidden = word;
  std::erase_if(hidden, [this](char letter) { return IsShown(letter); });
  if (hidden.empty()) return std::nullopt;
  int maxN = 1;
  // Draws 0 to 19 accept only a letter that occurs once, draws 20 to 29 also one that occurs
  // twice, and the later ones up to three times.
  for (int repeats = 0; repeats < DRAWS; ++repeats) {
    if (repeats == 20 || repeats == 30) {
      Log::Warning(
          fmt::format("Too many repeats ({}) to pick a char from '{}' (correctGuesses:{}) - increasing maxN by "
                      "one from {}!?",
                      repeats, word, std::string(correctGuesses.begin(), correctGuesses.end()), maxN));
      ++maxN;
    }
    char letter = random.Element(word);
    if (!IsShown(letter) && std::ranges::count(word, letter) <= maxN) return letter;
  }
  // The player must always get a letter, even if all hidden ones occur at least four times, or if the draws above were
  // unlucky.
  return random.Element(hidden);
}

bool StateForDiff::FinishWord(const Round& round, const Settings& settings) {
  bool isSolved = round.IsSolved();
  AddResult(isSolved);
  if (!isSolved) return false;
  int errors = int(round.IncorrectGuesses().size());
  totalGuesses += errors;
  if (bestGuesses < 0 || errors < bestGuesses) bestGuesses = errors;

  // Lost words have returned above, so they don't move the counter. With extraHintEvery at 3 it
  // goes 2, 1, 0, and the third solved word earns the hint.
  if (settings.extraHintEvery == 0 || --puzzlesTillNextHint > 0) return false;
  puzzlesTillNextHint = settings.extraHintEvery;
  ++numHintsRemaining;
  return true;
}

}  // namespace Hangman
