/*
 * Finds puzzles close to a rating and loads the lists of themes and of excluded puzzles. The
 * search walks outwards through bands of ratings and takes puzzles from each bucket until it has
 * enough. Loading errors are logged and not passed on, so callers must expect short or empty
 * lists.
 */
#include "Games/Separate/81_CHESSPUZZLE/PuzzlesDB2.h"

#include <fmt/format.h>

#include "foundation/Log.h"

namespace ChessPuzzles {

std::vector<const PuzzleCompact*> PuzzlesDB2::GetPuzzlesAround(double userRating, std::size_t count) {
  constexpr int RATINGS_A_BAND = 10, FAR_AWAY = 10, TOO_FAR_AWAY = 20;
  std::vector<const PuzzleCompact*> puzzles;
  auto addBand = [&](int band) {
    const PuzzleBucket* bucket = nullptr;
    try {
      bucket = fileStore.GetChunk("81_CHESSPUZZLE/puzzles", band);
    } catch (...) {
      // The neighbouring bands have enough puzzles.
      Log::CurrentException();
    }
    if (!bucket) return;
    for (const PuzzleCompact& puzzle : bucket->puzzles)
      if (puzzles.size() < count) puzzles.push_back(&puzzle);
  };

  // A rating of 1234 gives band 123, and the search goes on with 124, 122, 125, 121 and so forth.
  int band = int(userRating) / RATINGS_A_BAND;
  for (int distance = 0; distance < TOO_FAR_AWAY; ++distance) {
    if (distance == FAR_AWAY)
      Log::Warning(fmt::format("Shouldn't need to iterate this much to get 50 puzzles!? - added:{0}", puzzles.size()));
    addBand(band + distance);
    // At distance 0 both directions are the same band, which would add its puzzles twice. If the
    // list is already full, the lower band needn't be loaded.
    if (distance > 0 && puzzles.size() < count) addBand(band - distance);
    if (puzzles.size() == count) return puzzles;
  }
  Log::Error(fmt::format("Really shouldn't need to iterate this much to get 50 puzzles!? - added:{0}", puzzles.size()));
  return puzzles;
}

std::vector<ThemeName> LoadThemesMap() {
  constexpr std::size_t NAMES_IN_FILE = 59;
  std::vector<ThemeName> themes;
  try {
    themes = Utils::LoadFromJsonFile<std::vector<ThemeName>>("81_CHESSPUZZLE/themes");
  } catch (...) {
    Log::CurrentException();
  }
  if (themes.empty()) Log::Error("themesMap null after loading!?");
  // The added name gets index 59 and so belongs to bit 59. In a list of another length it would
  // stand for the wrong bit.
  if (themes.size() == NAMES_IN_FILE) themes.push_back({"startsInCheck", -1});
  return themes;
}

std::vector<std::uint32_t> LoadBadPuzzles() {
  try {
    auto ids = Utils::LoadFromJsonFile<std::vector<std::uint32_t>>("81_CHESSPUZZLE/badPuzzles");
    if (ids.empty()) Log::Error("#BAD - badPuzzles.Count is empty!?");
    return ids;
  } catch (...) {
    Log::Error("#BAD - Error loading bad puzzles!?");
    Log::CurrentException();
    // With an empty list, no puzzle is excluded.
    return {};
  }
}

}  // namespace ChessPuzzles
