// Creates the sudoku puzzles for each difficulty, graded by the techniques that they require.
//
//   make_sudokus FOLDER [SEED]
//
// FOLDER gets the files easy.bytes, medium.bytes and hard.bytes that the game reads.

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <string>

#include "Games/Separate/Sudoku/Grader.h"
#include "Games/Separate/Sudoku/HoleGenerator.h"

using namespace Sudoku;

namespace {

struct Task {
  Difficulty difficulty;
  const char* fileName;
  int numberOfPuzzles;
  int holes;
};
constexpr Task TASKS[] = {
    {Difficulty::Easy, "easy.bytes", 6000, 46},
    {Difficulty::Medium, "medium.bytes", 7000, 54},
    {Difficulty::Hard, "hard.bytes", 7000, 60},
};

SudokuList MakePuzzles(const Task& task, Random& random) {
  SudokuList list;
  // One counter for each technique, which needs Trial to have the highest value in the enum.
  std::array<int, int(Technique::Trial) + 1> hardest{};
  int holes = 0;
  while (int(list.puzzles.size()) < task.numberOfPuzzles) {
    Grid solution = HoleGenerator::RandomSolvedGrid(random);
    Grid puzzle = HoleGenerator::FastClearance(solution, task.holes, random);
    Grade grade = GradePuzzle(puzzle);
    // The number of holes doesn't settle the difficulty, the grader does. Puzzles that don't suit
    // are thrown away, and the loop goes on until there are enough.
    if (grade.Suits() != task.difficulty) continue;
    list.puzzles.push_back({SudokuList::GridToBits(solution), SudokuList::BinarizeGivens(puzzle)});
    ++hardest[int(grade.Hardest())];
    for (const auto& column : puzzle) holes += int(std::ranges::count(column, 0));
  }
  std::printf("%s: %d puzzles, %.1f holes each, by their hardest step:", task.fileName, task.numberOfPuzzles,
              double(holes) / task.numberOfPuzzles);
  for (int count : hardest) std::printf(" %d", count);
  std::puts("");
  return list;
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 2) {
    std::puts("Usage: make_sudokus FOLDER [SEED]");
    return 1;
  }
  for (const Task& task : TASKS) {
    // Each file starts again from the same seed, so its puzzles don't depend on how many were made
    // for the files before it. A SEED that is not a number becomes 0.
    Random random(argc > 2 ? std::atoi(argv[2]) : 1);
    std::string path = std::string(argv[1]) + "/" + task.fileName;
    std::ofstream file(path, std::ios::binary);
    file << MakePuzzles(task, random).ToBytes();
    // The flush brings out errors that buffered data would still hide. A folder that doesn't exist
    // is also noticed here, as a stream that couldn't be opened stays failed and drops all output.
    if (!file.flush()) {
      std::fprintf(stderr, "Can't write %s\n", path.c_str());
      return 1;
    }
  }
}
