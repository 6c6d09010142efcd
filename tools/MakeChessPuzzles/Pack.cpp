#include "tools/MakeChessPuzzles/Pack.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <map>
#include <set>

#include "Games/Separate/81_CHESSPUZZLE/PuzzlesDB2.h"
#include "foundation/ResourceLoading.h"
#include "tools/MakeChessPuzzles/MinedPuzzle.h"

namespace fs = std::filesystem;
using ChessPuzzles::PuzzleBucket;
using ChessPuzzles::PuzzleCompact;

namespace {

struct Rated {
  double difficulty;
  PuzzleCompact puzzle;
};

// Depends on the puzzle alone, so that a player's history still fits when puzzles are added. 0 is nobody's id.
std::uint32_t IdOf(std::string_view text) {
  std::uint64_t hash = 0xcbf29ce484222325;
  for (unsigned char c : text) hash = (hash ^ c) * 0x100000001b3;
  return std::max<std::uint32_t>(1, (hash ^ hash >> 30) & ((1u << 30) - 1));
}

PuzzleCompact Convert(const MinedPuzzle& mined) {
  PuzzleCompact puzzle;
  puzzle.SetFen(mined.boards[0].ToFenString());
  for (Chess::MoveCode move : mined.moves) {
    puzzle.moves.push_back(std::uint8_t(Chess::GetFromSquare(move)));
    puzzle.moves.push_back(std::uint8_t(Chess::GetToSquare(move)));
  }
  puzzle.id = IdOf(puzzle.fen + std::string(puzzle.moves.begin(), puzzle.moves.end()));
  puzzle.themes = FindThemes(mined);
  // Nobody has played them yet; these numbers let all of them be offered. What ends well is offered a little sooner.
  puzzle.numPlays = 2000;
  puzzle.pop = mined.EndsInMate() || mined.PlayersMoves() > 1 ? 91 : 90;
  return puzzle;
}

std::vector<Rated> ReadMined(const fs::path& folder) {
  std::vector<Rated> puzzles;
  std::set<std::uint32_t> ids;
  std::set<std::uint64_t> positions;
  std::vector<fs::path> files;
  for (const auto& entry : fs::directory_iterator(folder))
    if (entry.path().extension() == ".txt") files.push_back(entry.path());
  std::ranges::sort(files);
  for (const fs::path& path : files) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
      auto mined = MinedPuzzle::Parse(line);
      if (!mined) {
        fmt::print(stderr, "not sound: {}\n", line);
        continue;
      }
      // The same question is asked once, whatever mistake led to it.
      if (!positions.insert(mined->boards[1].zobristHash).second) continue;
      PuzzleCompact puzzle = Convert(*mined);
      if (ids.insert(puzzle.id).second) puzzles.push_back({JudgeDifficulty(*mined), std::move(puzzle)});
    }
  }
  return puzzles;
}

// How many puzzles there should be for each rating, compared with the others: many where players begin.
double Share(int rating) {
  if (rating < 600) return 60;
  if (rating < 1200) return 100;
  return rating < 1800 ? 70 : 45;
}

// Spreads the puzzles over all ratings, in the order of their difficulty.
void Rate(std::vector<Rated>& puzzles) {
  constexpr int LOWEST = 350, HIGHEST = 2500;
  std::ranges::sort(puzzles, {}, [](const Rated& rated) { return std::pair(rated.difficulty, rated.puzzle.id); });
  double total = 0, passed = 0;
  for (int rating = LOWEST; rating < HIGHEST; ++rating) total += Share(rating);
  int rating = LOWEST;
  for (std::size_t i = 0; i < puzzles.size(); ++i) {
    while (passed + Share(rating) <= total * double(i) / double(puzzles.size())) passed += Share(rating++);
    puzzles[i].puzzle.rating = rating;
  }
}

template <class T>
void WriteJson(const fs::path& path, const T& value) {
  std::ofstream(path) << ToJson(value) << "\n";
}

}  // namespace

void PackPuzzles(const fs::path& mined, const fs::path& data) {
  auto puzzles = ReadMined(mined);
  Rate(puzzles);

  std::map<int, PuzzleBucket> bands;
  std::vector<ChessPuzzles::ThemeName> themes;
  for (const char* name : THEME_NAMES) themes.push_back({name, 0});
  for (const Rated& rated : puzzles) {
    bands[rated.puzzle.rating / 10].puzzles.push_back(rated.puzzle);
    for (std::size_t theme = 0; theme < themes.size(); ++theme) themes[theme].Value += rated.puzzle.themes >> theme & 1;
  }

  fs::remove_all(data);
  fs::create_directories(data);
  for (auto& [band, bucket] : bands) {
    std::ranges::sort(bucket.puzzles, {}, &PuzzleCompact::id);
    BinaryWriter writer;
    bucket.Write(writer);
    Utils::SaveScriptableAsset(data / fmt::format("puzzles_{}", band), writer);
  }
  WriteJson(data / "themes.json", themes);
  // The list must not be empty, and no puzzle has the id 0.
  WriteJson(data / "badPuzzles.json", std::vector<std::uint32_t>{0});
  fmt::print("{} puzzles in {} bands\n", puzzles.size(), bands.size());
  for (const auto& theme : themes)
    if (theme.Value > 0) fmt::print("{:5} {}\n", theme.Value, theme.Key);
}
