#pragma once

#include "Games/Separate/81_CHESSPUZZLE/PuzzleCompact.h"
#include "foundation/ResourceLoading.h"

namespace ChessPuzzles {

// All puzzles of the app. Those of similar rating lie together and are loaded when they are first needed.
class PuzzlesDB2 {
 public:
  // Up to `count` puzzles, the nearest ratings first. They stay valid as long as this does.
  std::vector<const PuzzleCompact*> GetPuzzlesAround(double userRating, std::size_t count);

 private:
  FileStore<PuzzleBucket> fileStore;
};

// The name of a theme, found at its bit's number, and a number that is only shown.
struct ThemeName {
  std::string Key;
  int Value = 0;

  JSON_MEMBERS(Key, Value)
};

// Empty, and the log says so, when they can't be read.
std::vector<ThemeName> LoadThemesMap();
// The ids of puzzles that must never be offered.
std::vector<std::uint32_t> LoadBadPuzzles();

}  // namespace ChessPuzzles
