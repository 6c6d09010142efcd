#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Games/Separate/75_WORDFINDER/Crossword.h"
#include "toolkit/LevelProgress.h"

namespace Wordfinder {

// How generous a difficulty is.
struct Settings {
  int startNumHints = 2;
  int extraHintEvery = 4;                     // solved levels per free hint; 0 for no free hints
  int numHintsToPlaceAtStartOfEachLevel = 0;  // letters that are shown from the beginning
};

// For the log.
std::string AsString(const std::vector<WordPlacement>& words);

struct PlacedHint {
  int x = 0, y = 0;
  char32_t letter = 0;

  JSON_MEMBERS(x, y, letter)
};

// The player's progress in one difficulty and language, with the current crossword. The names are part of the saved
// format.
//
// The level is won when every cell shows its letter. Words that the player never guessed may have been filled by other
// words and by hints.
struct StateForDiff : LevelProgress {
  std::vector<WordPlacement> placedWords;
  std::vector<PlacedHint> placedHints;
  std::optional<Crossword> currentLevel;

  StateForDiff() = default;
  explicit StateForDiff(const Settings& settings) : LevelProgress{.numHintsRemaining = settings.startNumHints} {}

  void BeginLevel(Crossword crossword);
  // Prepares a saved level for playing. Returns false if there is none or if it is damaged. Words and hints that don't
  // belong to it are dropped.
  bool ResumeLevel();
  // Moves on to the next level number. Returns whether the player gets a free hint for the solved level.
  bool CountSolvedLevel(const Settings& settings);

  // Returns the word of the crossword that matches the guess, ignoring case, or null if there is none.
  const WordPlacement* FindWord(const std::string& guess) const;
  bool IsPlaced(const WordPlacement& word) const;
  std::vector<WordPlacement> MissingWords() const;
  bool IsShown(Vec2Int cell) const;
  std::vector<Vec2Int> HiddenCells() const;
  bool IsComplete() const { return HiddenCells().empty(); }

  // Shows a random hidden letter. Returns nothing if there is none left.
  std::optional<PlacedHint> PlaceRandomHint(Random& random = Random::Get());
  // Small crosswords get two letters at most.
  int HintsAtStart(const Settings& settings) const;

  JSON_MEMBERS(level, numHintsRemaining, timeSoFarOnThisPuzzleMs, hintsUsed, placedWords, placedHints, currentLevel)
};

}  // namespace Wordfinder
