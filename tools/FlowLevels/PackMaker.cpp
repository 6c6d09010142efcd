/*
 * Turns a pool of puzzles into a pack of 1000 levels, following a plan of board sizes. For each
 * size, the puzzles that fit are sorted by difficulty once; then every level number chooses a size
 * by its share, and from that size's list the unused puzzle nearest to a wanted place. Nothing is
 * random, so the same plan and pool give the same pack. The pool must hold at least as many
 * fitting puzzles of a size as the pack takes from it, since none are borrowed from another size.
 */
#include "tools/FlowLevels/PackMaker.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr int LEVELS = 1000;
// Players who have finished all levels repeat the 250 levels that start here, so all of these must be good.
constexpr int PLATEAU = 250;

struct Candidate {
  const Puzzle* puzzle;
  std::uint32_t id, difficulty;
  bool isUsed = false;
};

// Counts the cells where a line turns. As lines don't touch themselves, a straight cell has its
// colour on both sides or on neither, and a corner on exactly one, so looking left and right is
// enough. `| 32` turns the capital of a dot into the small letter of its line.
int Bends(const Puzzle& puzzle) {
  int size = puzzle.kind.size, bends = 0;
  auto isSameLine = [&](int x, int y, int colour) {
    return x >= 0 && x < size && y >= 0 && y < size && (puzzle.cells[y * size + x] | 32) == colour;
  };
  for (int y = 0; y < size; y++) {
    for (int x = 0; x < size; x++) {
      int cell = puzzle.cells[y * size + x];
      if (cell < 'a') continue;
      bends += isSameLine(x - 1, y, cell) != isSameLine(x + 1, y, cell);
    }
  }
  return bends;
}

// The required thinking matters most. If there is none, a large board with winding lines still takes longer.
std::uint32_t DifficultyOf(const Puzzle& puzzle) {
  int cells = puzzle.kind.size * puzzle.kind.size;
  // With size 5, an effort of 3.2 and 6 bends, this gives 32 + 50 + 18 = 100.
  return std::uint32_t(std::lround(10 * puzzle.effort + 2 * cells + 3 * Bends(puzzle)));
}

std::vector<Candidate> CandidatesFor(const PackPlan::Size& size, std::span<const Puzzle> pool) {
  std::vector<Candidate> candidates;
  // Ids also count the puzzles that don't fit, so that a puzzle has the same id in every pack made
  // from this pool.
  for (std::uint32_t id = 1; const Puzzle& puzzle : pool) {
    bool fits = puzzle.kind.size == size.size && puzzle.kind.colours >= size.leastColours &&
                puzzle.effort >= size.leastEffort && puzzle.effort < size.mostEffort;
    if (fits) candidates.push_back({&puzzle, id, DifficultyOf(puzzle)});
    id++;
  }
  std::ranges::stable_sort(candidates, {}, &Candidate::difficulty);
  return candidates;
}

// The three shares belong to progress 0, 0.5 and 1. With {1, 0.35, 0}, progress 0.25 gives step
// 0.5 and a share of 0.675.
double ShareAt(const PackPlan::Size& size, double progress) {
  double step = progress * 2;
  return step < 1 ? std::lerp(size.shares[0], size.shares[1], step)
                  : std::lerp(size.shares[1], size.shares[2], step - 1);
}

// Of every ten levels, the first two are a rest, and the ninth is the hardest.
double Wave(int index) {
  switch (index % 10) {
    case 0:
    case 1:
      return -0.2;
    case 8:
      return 0.1;
    default:
      return 0;
  }
}

FlowLevel ToLevel(const Candidate& candidate, bool isAlt) {
  const Puzzle& puzzle = *candidate.puzzle;
  int size = puzzle.kind.size;
  FlowLevel level{Grid2D<int>(size, size),
                  candidate.difficulty,
                  puzzle.kind.colours,
                  candidate.id,
                  puzzle.nodes,
                  puzzle.totalNodes,
                  isAlt};
  for (int i = 0; i < size * size; i++) {
    char cell = puzzle.cells[i];
    level.grid.Set(i % size, i / size, cell >= 'a' ? FlowLevel::PATH + cell - 'a' : cell - 'A');
  }
  return level;
}

}  // namespace

PackPlan PlanFor(Difficulty difficulty, int difficultyCurve) {
  constexpr struct {
    double plateau, exponent;
  } CURVES[] = {{0.50, 1.6}, {0.60, 1.3}, {0.70, 1.0}, {0.78, 0.8}, {0.86, 0.6}, {0.94, 0.45}};
  // The curve runs from -2 to 3, so 0 picks {0.70, 1.0}.
  auto [plateau, exponent] = CURVES[difficultyCurve + 2];
  // Each puzzle belongs to only one difficulty, so that players don't see it again in another one.
  switch (difficulty) {
    case Difficulty::Easy:
      // The effort ranges of a size meet without overlap, so neighbouring bounds must move
      // together: size 7 is easy below 6, medium below 35 and hard from there on.
      return {{{5, 0, 12, {1, 0.35, 0}}, {6, 0, 12, {0, 0.65, 0.5}}, {7, 0, 6, {0, 0, 0.5}}}, plateau, exponent};
    case Difficulty::Medium:
      return {{{6, 12, 99, {1, 0.3, 0}}, {7, 6, 35, {0, 0.6, 0.4}}, {8, 3, 30, {0, 0.1, 0.6}}}, plateau, exponent};
    default:
      return {{{7, 35, 999, {1, 0.3, 0}}, {8, 30, 999, {0, 0.6, 0.4}}, {9, 15, 999, {0, 0.1, 0.6}}}, plateau, exponent};
  }
}

PackPlan PlanForAltEasy(int set) {
  if (set == 0) return {{{5, 0, 12, {1, 0.6, 0.3}}, {6, 0, 12, {0, 0.4, 0.7}}}, 0.6, 1.3, true};
  return {{{5, 0, 12, {1, 0.2, 0}, 5},
           {6, 0, 12, {0, 0.5, 0.2}, 6},
           {7, 0, 6, {0, 0.3, 0.5}, 8},
           {8, 0, 3, {0, 0, 0.3}, 9}},
          0.7,
          1.0,
          true};
}

std::vector<FlowLevel> MakePack(const PackPlan& plan, std::span<const Puzzle> pool) {
  std::vector<std::vector<Candidate>> candidates;
  for (const PackPlan::Size& size : plan.sizes) candidates.push_back(CandidatesFor(size, pool));
  // By how many levels each size is behind its share. With shares of 0.4 and 0.6, the second size
  // gets the first, third and fifth level, and then both debts are 0 again.
  std::vector<double> owed(plan.sizes.size());
  std::vector<FlowLevel> pack;

  auto wouldBeThirdInRow = [&pack](const PuzzleKind& kind) {
    if (pack.size() < 2) return false;
    auto isSame = [&kind](const FlowLevel& level) {
      return level.grid.Width() == kind.size && level.nPieces == kind.colours;
    };
    return isSame(pack.back()) && isSame(pack[pack.size() - 2]);
  };

  for (int index = 0; index < LEVELS; index++) {
    double progress = std::min(1.0, double(index) / PLATEAU);
    for (std::size_t i = 0; i < owed.size(); i++) owed[i] += ShareAt(plan.sizes[i], progress);
    auto size = std::ranges::max_element(owed) - owed.begin();
    owed[size]--;

    std::vector<Candidate>& choice = candidates[size];
    // On the plateau of curve 0, index 258 wants 0.7 + 0.1 = 0.8, which is place 80 in a list of
    // 101. The clamp catches rests near the start and peaks of the highest curve.
    double wanted = std::clamp(plan.plateau * std::pow(progress, plan.exponent) + Wave(index), 0.0, 1.0);
    double place = wanted * double(choice.size() - 1);
    Candidate* best = nullptr;
    double leastDistance = std::numeric_limits<double>::max();
    for (std::size_t i = 0; i < choice.size(); i++) {
      // Real distances are below the length of the list, so the penalty outweighs them: a third
      // level of the same kind is taken only if no other kind is left unused.
      double distance = std::abs(double(i) - place);
      // Any other kind is better than the same one three times in a row.
      if (wouldBeThirdInRow(choice[i].puzzle->kind)) distance += double(choice.size());
      if (choice[i].isUsed || distance >= leastDistance) continue;
      leastDistance = distance;
      best = &choice[i];
    }
    best->isUsed = true;
    pack.push_back(ToLevel(*best, plan.isAlt));
  }
  return pack;
}
