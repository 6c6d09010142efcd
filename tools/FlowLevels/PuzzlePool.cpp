#include "tools/FlowLevels/PuzzlePool.h"

#include <algorithm>
#include <cstdio>
#include <set>

#include "tools/Work/ResumableWork.h"

namespace {

struct Share {
  PuzzleKind kind;
  int count;
};

// With few colours, the lines are long and the puzzles hard; with many, they are lively and easy.
constexpr Share SHARES[] = {
    {{5, 4}, 900},  {{5, 5}, 600},  {{6, 4}, 400},  {{6, 5}, 2500},  {{6, 6}, 2000},  {{6, 7}, 800},  {{7, 5}, 400},
    {{7, 6}, 2500}, {{7, 7}, 3000}, {{7, 8}, 1500}, {{7, 9}, 600},   {{8, 7}, 1000},  {{8, 8}, 3000}, {{8, 9}, 2500},
    {{8, 10}, 800}, {{9, 8}, 600},  {{9, 9}, 1200}, {{9, 10}, 2500}, {{9, 11}, 1500},
};

// Describes only the dots, in a form that is the same for all rotations and reflections of the board and all orders of
// the colours.
std::string Fingerprint(const Puzzle& puzzle) {
  int size = puzzle.kind.size;
  std::string first;
  for (int side = 0; side < 8; side++) {
    std::string seen;
    std::string names;
    for (int i = 0; i < size * size; i++) {
      int x = i % size, y = i / size;
      if (side & 1) x = size - 1 - x;
      if (side & 2) y = size - 1 - y;
      if (side & 4) std::swap(x, y);
      char cell = puzzle.cells[y * size + x];
      if (cell >= 'a') {
        seen += ' ';
        continue;
      }
      if (names.find(cell) == names.npos) names += cell;
      seen += char('A' + names.find(cell));
    }
    if (first.empty() || seen < first) first = seen;
  }
  return first;
}

}  // namespace

std::vector<Puzzle> LoadPuzzlePool(const std::filesystem::path& folder, int threads) {
  std::filesystem::create_directories(folder);
  std::vector<Puzzle> pool;
  for (const auto& [kind, count] : SHARES) {
    auto name = std::to_string(kind.size) + "_" + std::to_string(kind.colours) + ".txt";
    auto texts = RunResumably(folder / name, count, threads, [kind = kind](int piece) {
      Random random((kind.size * 100 + kind.colours) * 100'000 + piece);
      return FindPuzzle(kind, random).ToText();
    });
    std::set<std::string> known;
    for (const std::string& text : texts) {
      Puzzle puzzle = Puzzle::FromText(kind, text);
      if (known.insert(Fingerprint(puzzle)).second) pool.push_back(std::move(puzzle));
    }
    std::printf("%d x %d with %d colours: %zu puzzles\n", kind.size, kind.size, kind.colours, known.size());
    std::fflush(stdout);
  }
  return pool;
}
