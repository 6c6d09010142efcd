// Proves that every numbered Freecell deal can be won with four free cells, and grades its difficulty.
//
//   grade_freecell RESULTS LEVELS [THREADS]
//
// RESULTS is a text file in which the results for each deal are collected; LEVELS is the file that the game reads.

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <sstream>

#include "Games/Separate/93_FREECELL/FreecellDeal.h"
#include "Games/Separate/93_FREECELL/FreecellLevels.h"
#include "Games/Separate/93_FREECELL/FreecellSolver.h"
#include "engine/base/Files.h"
#include "tools/Work/ResumableWork.h"

using namespace Freecell;

namespace {

constexpr int LEVEL_COUNT = 9999;

// The amount of thinking that the deal requires of a player who evaluates positions well, but not exactly. Twice the
// thinking adds 1.
double Thought(const Table& start, int tries, Random& random) {
  constexpr int patience = 2500;
  double sum = 0;
  for (int i = 0; i < tries; ++i) {
    Solver::Result result = Solver::Solve(start, {patience, 4}, random);
    sum += result.moves ? std::log2(result.positionsSeen + 1) : std::log2(patience) + 2;
  }
  return sum / tries;
}

std::string Examine(int level) {
  Random random(level);
  auto deal = DealOfLevel(level);
  Table start(deal, 4);
  Solver::Result proof = Solver::SolveStubbornly(start, 40, random);
  bool isProven = proof.moves && IsWonBy(start, *proof.moves);
  std::ostringstream text;
  // With three cells there is less room for mistakes, which distinguishes the easy deals.
  text << isProven << ' ' << Thought(start, 16, random) << ' ' << Thought(Table(deal, 3), 12, random);
  return text.str();
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 3) {
    std::puts("Usage: grade_freecell RESULTS LEVELS [THREADS]");
    return 1;
  }
  auto results = RunResumably(argv[1], LEVEL_COUNT, argc > 3 ? std::atoi(argv[3]) : 3, Examine);
  std::vector<double> thoughts;
  int unproven = 0;
  for (const std::string& result : results) {
    bool isProven;
    double withFourCells, withThreeCells;
    std::istringstream(result) >> isProven >> withFourCells >> withThreeCells;
    unproven += !isProven;
    thoughts.push_back(withFourCells + withThreeCells);
  }
  std::printf("%d deals, %d without a proof\n", LEVEL_COUNT, unproven);
  if (unproven > 0) return 1;
  WriteFile(argv[2], FreecellLevels::FromGrades(thoughts).Bytes());
}
