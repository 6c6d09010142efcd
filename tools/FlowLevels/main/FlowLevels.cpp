// Makes the packs of the line puzzle.
//
//   flow_levels POOL DATA [THREADS]
//
// POOL is a folder in which puzzles are collected, DATA the game's folder `data`. The search for all puzzles takes
// about a quarter of an hour. It can be stopped, and continues when it is started again.

#include <cstdio>
#include <cstdlib>

#include "tools/FlowLevels/PackMaker.h"
#include "tools/FlowLevels/PuzzlePool.h"

namespace {

void Save(const std::filesystem::path& data, const std::string& name, const std::vector<FlowLevel>& pack) {
  auto file = std::filesystem::path(name).filename();
  FlowLevel::SaveLevels(data / file, pack);
  std::printf("%-16s", file.c_str());
  // Prints the average difficulty of every fifty levels.
  for (std::size_t start = 0; start < pack.size(); start += 50) {
    double sum = 0;
    for (std::size_t i = start; i < start + 50; i++) sum += pack[i].difficulty;
    std::printf(" %4.0f", sum / 50);
  }
  std::puts("");
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 3) {
    std::puts("Usage: flow_levels POOL DATA [THREADS]");
    return 1;
  }
  std::vector<Puzzle> pool = LoadPuzzlePool(argv[1], argc > 3 ? std::atoi(argv[3]) : 3);
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    for (int curve = -2; curve <= 3; curve++) {
      Save(argv[2], FlowLevel::PackName(difficulty, curve), MakePack(PlanFor(difficulty, curve), pool));
    }
  }
  for (int set : {0, 1}) Save(argv[2], FlowLevel::AltPackName(set), MakePack(PlanForAltEasy(set), pool));
}
