// Measures how often each numbered Klondike deal is won by a simulated person.
//
//   grade_klondike DIFFICULTY RESULTS LEVELS [THREADS]
//
// DIFFICULTY is 0 to 2. RESULTS is a text file in which the wins for each deal are collected; LEVELS is the file that
// the game reads.

#include <cstdio>
#include <cstdlib>

#include "Games/Separate/58_SOLITAIRE/SolitaireDeal.h"
#include "Games/Separate/58_SOLITAIRE/SolitaireLevels.h"
#include "Games/Separate/58_SOLITAIRE/SolitairePlayer.h"
#include "engine/base/Files.h"
#include "tools/Work/ResumableWork.h"

using namespace Solitaire;

namespace {

constexpr int LEVEL_COUNT = 10'000;
constexpr int GAMES = 1000;

int CountWins(int level, Difficulty difficulty) {
  Random random(level);
  Table table(ShuffleGreenFelt(level), DrawCount(difficulty));
  int wins = 0;
  for (int game = 0; game < GAMES; ++game) wins += PlayLikeAPerson(table, random);
  return wins;
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 4) {
    std::puts("Usage: grade_klondike DIFFICULTY RESULTS LEVELS [THREADS]");
    return 1;
  }
  auto difficulty = Difficulty(std::atoi(argv[1]));
  auto results = RunResumably(argv[2], LEVEL_COUNT, argc > 4 ? std::atoi(argv[4]) : 3,
                              [&](int level) { return std::to_string(CountWins(level, difficulty)); });
  std::vector<double> ratios;
  for (const std::string& wins : results) ratios.push_back(std::stod(wins) / GAMES);
  WriteFile(argv[3], SolitaireLevels::FromRatios(ratios).Bytes());
}
