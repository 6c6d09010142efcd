#include "tools/MakeChessPuzzles/Pack.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <map>
#include <set>
#include <stdexcept>

#include "Games/Separate/81_CHESSPUZZLE/PuzzlesDB2.h"
#include "foundation/ResourceLoading.h"
#include "tools/MakeChessPuzzles/MinedPuzzle.h"

namespace fs = std::filesystem;
using ChessPuzzles::PuzzleBucket;
using ChessPuzzles::PuzzleCompact;

namespace {

// From 350 to 2499. Almost half of all puzzles are below 800, with many near the lower end, as beginners stay there for
// a long time and should not see the same few puzzles.
int RatingOf(const MinedPuzzle& puzzle) {
  double difficulty = std::max(0.0, JudgeDifficulty(puzzle) - 0.1);
  difficulty *= difficulty / (difficulty + 0.1);
  return std::min(2499, 350 + int(2150 * (1 - std::exp(-0.6 * std::pow(difficulty, 1.25)))));
}

PuzzleCompact Convert(const MinedPuzzle& mined) {
  PuzzleCompact puzzle;
  puzzle.SetFen(mined.boards[0].ToFenString());
  for (Chess::MoveCode move : mined.moves) {
    puzzle.moves.push_back(std::uint8_t(Chess::GetFromSquare(move)));
    puzzle.moves.push_back(std::uint8_t(Chess::GetToSquare(move)));
  }
  puzzle.id = mined.id;
  puzzle.rating = RatingOf(mined);
  puzzle.themes = FindThemes(mined);
  // Nobody has played these puzzles yet. With these numbers, all can be chosen, and combinations slightly more often.
  puzzle.numPlays = 2000;
  puzzle.pop = mined.PlayersMoves() > 1 ? 91 : 90;
  return puzzle;
}

std::vector<PuzzleCompact> ReadSolved(const fs::path& folder) {
  std::vector<PuzzleCompact> puzzles;
  std::set<std::uint32_t> ids;
  std::set<std::uint64_t> positions;
  std::vector<fs::path> files;
  for (const auto& entry : fs::directory_iterator(folder))
    if (entry.path().filename().string().starts_with("solved") && entry.path().extension() == ".txt")
      files.push_back(entry.path());
  std::ranges::sort(files);
  for (const fs::path& path : files) {
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
      auto mined = MinedPuzzle::Parse(line);
      if (!mined || mined->moves.size() != 2 * mined->steps.size()) {
        fmt::print(stderr, "not solved: {}\n", line);
        continue;
      }
      // Skips positions that already occurred after another mistake.
      if (!positions.insert(mined->boards[1].zobristHash).second) continue;
      PuzzleCompact puzzle = Convert(*mined);
      if (ids.insert(puzzle.id).second) puzzles.push_back(std::move(puzzle));
    }
  }
  return puzzles;
}

}  // namespace

void PackPuzzles(const fs::path& solved, const fs::path& data) {
  auto puzzles = ReadSolved(solved);
  if (puzzles.empty()) throw std::runtime_error("There are no solved puzzles in " + solved.string());
  std::ranges::sort(puzzles, {}, &PuzzleCompact::rating);

  std::map<int, PuzzleBucket> bands;
  std::vector<std::vector<int>> ratings(THEME_NAMES.size());
  for (const PuzzleCompact& puzzle : puzzles) {
    bands[puzzle.rating / 10].puzzles.push_back(puzzle);
    for (std::size_t theme = 0; theme < ratings.size(); ++theme)
      if (puzzle.themes >> theme & 1) ratings[theme].push_back(puzzle.rating);
  }

  fs::create_directories(data);
  // Removes the old files, as there may be fewer bands now. All other files in the folder are kept.
  for (const auto& entry : fs::directory_iterator(data))
    if (entry.path().filename().string().starts_with("puzzles_")) fs::remove(entry.path());
  for (auto& [band, bucket] : bands) {
    std::ranges::sort(bucket.puzzles, {}, &PuzzleCompact::id);
    BinaryWriter writer;
    bucket.Write(writer);
    Utils::SaveScriptableAsset(data / fmt::format("puzzles_{}", band), writer);
  }
  // The list must not be empty, and no puzzle has the id 0.
  Utils::SaveToJsonFile(data / "badPuzzles", std::vector<std::uint32_t>{0});

  fmt::print("{} puzzles in {} bands\n\ncount median rating\n", puzzles.size(), bands.size());
  std::vector<ChessPuzzles::ThemeName> themes;
  for (std::size_t theme = 0; theme < ratings.size(); ++theme) {
    const auto& ofTheme = ratings[theme];  // in ascending order, as the puzzles are
    themes.push_back({THEME_NAMES[theme], int(ofTheme.size())});
    if (!ofTheme.empty()) fmt::print("{:5} {:4} {}\n", ofTheme.size(), ofTheme[ofTheme.size() / 2], THEME_NAMES[theme]);
  }
  Utils::SaveToJsonFile(data / "themes", themes);
}
