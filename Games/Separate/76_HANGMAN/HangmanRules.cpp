#include "Games/Separate/76_HANGMAN/HangmanRules.h"

#include <algorithm>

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
  std::string rarest;
  std::ptrdiff_t fewest = 0;
  for (char letter : word) {
    auto places = std::ranges::count(word, letter);
    if (IsShown(letter) || (!rarest.empty() && places > fewest)) continue;
    if (places < fewest) rarest.clear();
    fewest = places;
    rarest += letter;
  }
  if (rarest.empty()) return std::nullopt;
  return random.Element(rarest);
}

bool StateForDiff::FinishWord(const Round& round, const Settings& settings) {
  bool isSolved = round.IsSolved();
  AddResult(isSolved);
  if (!isSolved) return false;
  int errors = int(round.IncorrectGuesses().size());
  totalGuesses += errors;
  if (bestGuesses < 0 || errors < bestGuesses) bestGuesses = errors;

  if (settings.extraHintEvery == 0 || --puzzlesTillNextHint > 0) return false;
  puzzlesTillNextHint = settings.extraHintEvery;
  ++numHintsRemaining;
  return true;
}

}  // namespace Hangman
