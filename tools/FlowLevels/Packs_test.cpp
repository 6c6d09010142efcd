// Checks all packs of the line puzzle, as they are loaded by the game.

#include <gtest/gtest.h>

#include <map>
#include <numeric>
#include <set>

#include "Games/Separate/92_FLOW/FlowLevel.h"
#include "tools/FlowLevels/JoinCounter.h"

namespace {

using Pack = std::vector<FlowLevel>;

std::map<std::string, Pack> LoadAll() {
  std::map<std::string, Pack> packs;
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    for (int curve = -2; curve <= 3; curve++) {
      packs[FlowLevel::PackName(difficulty, curve)] = FlowLevel::LoadLevels(difficulty, curve);
    }
  }
  for (int set : {0, 1}) packs[FlowLevel::AltPackName(set)] = FlowLevel::LoadLevels(Difficulty::Easy, 0, true, set);
  return packs;
}

const std::map<std::string, Pack>& AllPacks() {
  static const auto packs = LoadAll();
  return packs;
}

DotBoard DotsOf(const FlowLevel& level) {
  DotBoard board{level.grid.Width(), level.grid.Height(), {}};
  for (auto [cell, x, y] : level.grid) board.dots.push_back(FlowLevel::IsDot(cell) ? cell : DotBoard::NO_DOT);
  return board;
}

// Whether the cells of each colour form a line from dot to dot that never touches itself, so that every dot has one
// neighbour of its colour, and every other cell two. A separate loop of the same colour would not be noticed.
bool IsCoveredByGoodLines(const FlowLevel& level) {
  std::vector<int> cells(level.nPieces), dots(level.nPieces);
  for (auto [cell, x, y] : level.grid) {
    int colour = FlowLevel::ColourOf(cell);
    if (colour >= level.nPieces) return false;
    auto isSameColour = [&, x = x, y = y](int dx, int dy) {
      return level.grid.IsValid(x + dx, y + dy) && FlowLevel::ColourOf(level.grid.Get(x + dx, y + dy)) == colour;
    };
    int neighbours = isSameColour(1, 0) + isSameColour(0, 1) + isSameColour(-1, 0) + isSameColour(0, -1);
    if (neighbours != (FlowLevel::IsDot(cell) ? 1 : 2)) return false;
    cells[colour]++;
    dots[colour] += FlowLevel::IsDot(cell);
  }
  for (int colour = 0; colour < level.nPieces; colour++) {
    if (dots[colour] != 2 || cells[colour] < 3) return false;
  }
  return true;
}

double MeanDifficulty(const Pack& pack, int from, int to) {
  return std::accumulate(pack.begin() + from, pack.begin() + to, 0.0,
                         [](double sum, const FlowLevel& level) { return sum + level.difficulty; }) /
         (to - from);
}

TEST(Packs, FitTheGame) {
  for (const auto& [name, pack] : AllPacks()) {
    SCOPED_TRACE(name);
    EXPECT_GE(pack.size(), 500u);
    for (const FlowLevel& level : pack) {
      bool fits = level.grid.Width() >= 5 && level.grid.Width() <= 9 && level.grid.Height() >= 4 &&
                  level.grid.Height() <= 11 && level.nPieces <= 12 && level.difficulty < 1u << 30;
      EXPECT_TRUE(fits && IsCoveredByGoodLines(level)) << level.ToString();
    }
  }
}

TEST(Packs, HoldEachLevelOnce) {
  std::map<std::uint32_t, Grid2D<int>> known;
  for (const auto& [name, pack] : AllPacks()) {
    std::set<std::uint32_t> ids;
    for (const FlowLevel& level : pack) {
      EXPECT_TRUE(ids.insert(level.id).second) << name << " has level " << level.id << " twice";
      EXPECT_EQ(known.emplace(level.id, level.grid).first->second, level.grid) << "Two levels are called " << level.id;
    }
  }
}

// The player wins as soon as all pairs are connected, so a second solution would make the puzzle easier than it looks.
TEST(Packs, HaveOneSolutionForEachLevel) {
  JoinCounter counter;
  std::set<std::uint32_t> proven;
  for (const auto& [name, pack] : AllPacks()) {
    for (const FlowLevel& level : pack) {
      if (!proven.insert(level.id).second) continue;
      EXPECT_EQ(counter.Count(DotsOf(level), 2), 1u) << name << "\n" << level.ToString();
    }
  }
}

TEST(Packs, GetHarderUpToLevel250) {
  for (const auto& [name, pack] : AllPacks()) {
    for (int start = 0; start < 200; start += 50) {
      EXPECT_LT(MeanDifficulty(pack, start, start + 50), MeanDifficulty(pack, start + 50, start + 100)) << name;
    }
  }
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    for (int curve = -2; curve < 3; curve++) {
      EXPECT_LT(MeanDifficulty(AllPacks().at(FlowLevel::PackName(difficulty, curve)), 0, 500),
                MeanDifficulty(AllPacks().at(FlowLevel::PackName(difficulty, curve + 1)), 0, 500));
    }
  }
}

TEST(JoinCounter, CountsEveryWayToJoin) {
  auto count = [](int width, int height, std::vector<int> dots) {
    for (int& dot : dots) dot--;
    return JoinCounter().Count({width, height, dots}, 1000);
  };
  EXPECT_EQ(count(2, 2, {1, 0, 0, 1}), 2u);
  EXPECT_EQ(count(3, 3, {1, 0, 0, 0, 0, 0, 0, 0, 1}), 12u);  // the known number of paths between opposite corners
  EXPECT_EQ(count(3, 3, {1, 2, 0, 0, 0, 0, 2, 0, 1}), 0u);
  EXPECT_EQ(count(3, 3, {1, 0, 1, 2, 0, 2, 3, 0, 3}), 1u);
}

}  // namespace
