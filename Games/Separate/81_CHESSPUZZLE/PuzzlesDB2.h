#pragma once

#include "Games/Separate/81_CHESSPUZZLE/PuzzleCompact.h"
#include "foundation/ResourceLoading.h"

namespace ChessPuzzles {

// All puzzles of the app. Those of similar rating are stored in one file, which is loaded when it is first needed.
class PuzzlesDB2 {
 public:
  // Up to `count` puzzles, the nearest ratings first. The pointers are valid as long as this object exists.
  std::vector<const PuzzleCompact*> GetPuzzlesAround(double userRating, std::size_t count);

 private:
  FileStore<PuzzleBucket> fileStore;
};

// The name of a theme, and a number that is only shown to developers. The theme's index in the list is the number of
// its bit in PuzzleCompact::themes.
struct ThemeName {
  std::string Key;
  int Value = 0;

  JSON_MEMBERS(Key, Value)
};

// Returns an empty list and logs an error if the names can't be read.
std::vector<ThemeName> LoadThemesMap();
// The ids of puzzles that must never be offered.
std::vector<std::uint32_t> LoadBadPuzzles();

}  // namespace ChessPuzzles
