/*
 * Keeps track of what the player has uncovered in a crossword and decides about free hints.
 * BeginLevel or ResumeLevel has to come first, as the queries read the current level and its grid.
 * Whether a cell is shown isn't stored but derived from the placed words and hints, and hidden
 * cells, completion and new hints follow from that.
 */
#include "Games/Separate/75_WORDFINDER/CrosswordProgress.h"

#include <algorithm>
#include <utility>

#include "engine/base/Text.h"
#include "foundation/Log.h"

namespace Wordfinder {

std::string AsString(const std::vector<WordPlacement>& words) {
  std::string text;
  for (const WordPlacement& word : words) text += word.ToString();
  return text;
}

void StateForDiff::BeginLevel(Crossword crossword) {
  currentLevel = std::move(crossword);
  // Moves the words to their cropped positions, which are the ones that placed words and hints
  // refer to.
  currentLevel->SetupFollowingLoad();
  placedWords.clear();
  placedHints.clear();
  timeSoFarOnThisPuzzleMs = 0;
  hintsUsed = 0;
}

bool StateForDiff::ResumeLevel() {
  if (!currentLevel || currentLevel->words.empty()) return false;
  try {
    // Needed after loading, as the grid isn't stored.
    currentLevel->SetupFollowingLoad();
  } catch (const std::exception& error) {
    Log::Warning(std::string("The saved crossword is damaged: ") + error.what());
    return false;
  }
  // The list is emptied first, so that IsPlaced below sees only the words taken over so far and
  // drops duplicates.
  const std::vector<WordPlacement> savedWords = std::exchange(placedWords, {});
  for (const WordPlacement& saved : savedWords) {
    const WordPlacement* word = FindWord(saved.word);
    if (!word) {
      Log::Error("PlacedWords - error mapping to CurrentLevel!? - PlacedWords: " + AsString(savedWords) +
                 ", CurrentLevelWords:" + AsString(currentLevel->words));
    }
    // Takes the crossword's own placement, so a wrong position or case in the saved one does no
    // harm.
    if (word && !IsPlaced(*word)) placedWords.push_back(*word);
  }
  std::erase_if(placedHints, [this](const PlacedHint& hint) {
    // Empty cells and cells outside the grid also give 0, so a hint with letter 0 would match them
    // if it weren't ruled out first.
    return hint.letter == 0 || currentLevel->Grid().GetOrDefault(hint.x, hint.y) != hint.letter;
  });
  return true;
}

bool StateForDiff::CountSolvedLevel(const Settings& settings) {
  level++;
  // Tests for 0 first, which would be a division by zero. With 4, the hints come on reaching
  // levels 4, 8 and 12.
  bool isGift = settings.extraHintEvery > 0 && level % settings.extraHintEvery == 0;
  numHintsRemaining += isGift;
  return isGift;
}

const WordPlacement* StateForDiff::FindWord(const std::string& guess) const {
  auto found = std::ranges::find(currentLevel->words, ToLowerSafe(guess),
                                 [](const WordPlacement& placement) { return ToLowerSafe(placement.word); });
  // The pointer leads into the current level and is valid until that is replaced.
  return found == currentLevel->words.end() ? nullptr : &*found;
}

bool StateForDiff::IsPlaced(const WordPlacement& word) const {
  // Compares the exact text, unlike FindWord, so callers should pass a word that comes from the
  // crossword.
  return std::ranges::count(placedWords, word.word, &WordPlacement::word) > 0;
}

std::vector<WordPlacement> StateForDiff::MissingWords() const {
  std::vector<WordPlacement> missing;
  std::ranges::copy_if(currentLevel->words, std::back_inserter(missing),
                       [this](const WordPlacement& word) { return !IsPlaced(word); });
  return missing;
}

bool StateForDiff::IsShown(Vec2Int cell) const {
  return std::ranges::any_of(placedHints,
                             [cell](const PlacedHint& hint) {
                               return Vec2Int{hint.x, hint.y} == cell;
                             }) ||
         std::ranges::any_of(placedWords, [cell](const WordPlacement& word) {
           return std::ranges::count(word.AllLetters(), cell, &LetterAndPos::pos) > 0;
         });
}

std::vector<Vec2Int> StateForDiff::HiddenCells() const {
  std::vector<Vec2Int> hidden;
  for (auto [letter, x, y] : currentLevel->AllNonEmptyCells()) {
    if (!IsShown({x, y})) hidden.push_back({x, y});
  }
  return hidden;
}

std::optional<PlacedHint> StateForDiff::PlaceRandomHint(Random& random) {
  std::vector<Vec2Int> hidden = HiddenCells();
  if (hidden.empty()) return std::nullopt;
  Vec2Int cell = random.Element(hidden);
  // Records the hint at once, so the next call picks another cell.
  placedHints.push_back({cell.x, cell.y, currentLevel->Grid().Get(cell)});
  return placedHints.back();
}

int StateForDiff::HintsAtStart(const Settings& settings) const {
  constexpr int SMALL = 7, MOST_IN_SMALL = 2;
  int hints = settings.numHintsToPlaceAtStartOfEachLevel;
  // Goes by the cells still hidden, so it has to be called before any hints are placed. With 7
  // cells, 3 wanted hints become 2; with 8, they stay 3.
  return HiddenCells().size() <= SMALL ? std::min(hints, MOST_IN_SMALL) : hints;
}

}  // namespace Wordfinder
