/*
 * Compares guesses with the word, and keeps the state of the current word from its first letter to
 * its entry in the record. BeginWord opens a word, EnterLetter and DeleteLetter change the current
 * row, SubmitRow closes that row, and FinishWord ends the word, after which letters are refused.
 * `columnIndex` is the length of the current row, and `rowIndex` is both its index and the number
 * of guesses submitted so far.
 */
#include "Games/Separate/74_WORDLE/WordleRules.h"

#include <algorithm>

#include "toolkit/HintGifts.h"

namespace Wordle {
namespace {

bool IsCapitals(const std::string& text) {
  return std::ranges::all_of(text, [](char letter) { return letter >= 'A' && letter <= 'Z'; });
}

}  // namespace

bool GuessResult::IsSolved() const {
  return std::ranges::all_of(tiles, [](Match match) { return match == Match::Correct; });
}

GuessResult Compare(const std::string& guess, const std::string& word) {
  constexpr char TAKEN = ' ';
  GuessResult result{};
  std::string left = word;
  // Exact matches are taken out of `left` first, so that an earlier copy of the letter can't use
  // them up. With the word PLANT and the guess TAUNT, the last T and the N are correct, A is in
  // the wrong spot, and the first T finds nothing left and stays Incorrect, the zero value of
  // Match.
  for (int i = 0; i < LETTERS; i++) {
    if (guess[i] == word[i]) {
      result.tiles[i] = result.keys[guess[i]] = Match::Correct;
      left[i] = TAKEN;
    } else if (word.find(guess[i]) == word.npos) {
      result.keys[guess[i]] = Match::Incorrect;
    }
  }
  for (int i = 0; i < LETTERS; i++) {
    std::size_t elsewhere = left.find(guess[i]);
    if (guess[i] == word[i] || elsewhere == left.npos) continue;
    left[elsewhere] = TAKEN;
    result.tiles[i] = Match::WrongSpot;
    result.keys.emplace(guess[i], Match::WrongSpot);  // doesn't replace a correct one
  }
  return result;
}

bool StateForDiff::CanBeResumed(int rowCount) const {
  if (gameIsFinished || word.size() != LETTERS || !IsCapitals(word)) return false;
  // A column index of 5 is valid: the row is full but not submitted yet.
  if (rowIndex < 0 || rowIndex >= rowCount || columnIndex < 0 || columnIndex > LETTERS) return false;
  // The current row may be missing if it is empty.
  if (int(rows.size()) < rowIndex + (columnIndex > 0)) return false;
  for (int row = 0; row <= rowIndex && row < int(rows.size()); row++) {
    int letters = row < rowIndex ? LETTERS : columnIndex;
    if (int(rows[row].size()) != letters || !IsCapitals(rows[row])) return false;
  }
  return true;
}

void StateForDiff::BeginWord(std::string newWord) {
  word = std::move(newWord);
  gameIsFinished = false;
  incorrectHints = correctButUnknownPosHints = "";
  // The first row exists from the start, though it is empty.
  rows = {""};
  rowIndex = columnIndex = hintsUsed = 0;
  timeSoFarOnThisPuzzleMs = 0;
}

bool StateForDiff::EnterLetter(char letter) {
  if (gameIsFinished || columnIndex == LETTERS) return false;
  // Adds the current row if a resumed record lacks it, and drops rows after it, so that `back()`
  // is the current row.
  rows.resize(rowIndex + 1);
  rows.back() += letter;
  columnIndex++;
  return true;
}

bool StateForDiff::DeleteLetter() {
  if (gameIsFinished || columnIndex == 0) return false;
  rows[rowIndex].pop_back();
  columnIndex--;
  return true;
}

GuessResult StateForDiff::SubmitRow() {
  // Must come before the indices move on, as Typed reads the row at `rowIndex`.
  GuessResult result = Compare(Typed(), word);
  rowIndex++;
  columnIndex = 0;
  if (rowIndex < ROWS) rows.emplace_back();
  return result;
}

std::string StateForDiff::UnknownLetters() const {
  std::string known = correctButUnknownPosHints;
  // Letters in the current row don't count, because nothing has been learned from them yet.
  for (int row = 0; row < rowIndex; row++) known += rows[row];
  std::string unknown = word;
  std::erase_if(unknown, [&](char letter) { return known.find(letter) != known.npos; });
  return unknown;
}

char StateForDiff::UseHint(Random& random) {
  std::string unknown = UnknownLetters();
  // Storing the letter here keeps UnknownLetters from offering it again.
  correctButUnknownPosHints += random.Element(unknown);
  hintsUsed++;
  numHintsRemaining = std::max(0, numHintsRemaining - 1);
  return correctButUnknownPosHints.back();
}

bool StateForDiff::FinishWord(bool isSolved, const Settings& settings) {
  gameIsFinished = true;
  AddResult(isSolved);
  totalGuesses += rowIndex;
  if (bestGuesses <= 0 || rowIndex < bestGuesses) bestGuesses = rowIndex;
  // CountTowardsHint is not even called for an unsolved word.
  return isSolved && CountTowardsHint(*this, settings);
}

}  // namespace Wordle
