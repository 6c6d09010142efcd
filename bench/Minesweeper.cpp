#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

#include "Games/Separate/Minesweeper/Engine/Engine.h"
#include "engine/base/Random.h"

// How long a player waits for a board after the first dig. The worst case matters as much as the average, so the
// slowest board is reported as well. This measures processor time, which doesn't depend on other programs.
static void GenerateBoard(benchmark::State& state) {
  int columns = int(state.range(0)), rows = int(state.range(1)), mines = int(state.range(2));
  Random random(1);
  std::vector<double> milliseconds;
  int failures = 0;
  for (auto _ : state) {
    std::clock_t start = std::clock();
    auto nodes = Minesweeper::Engine::GenerateSolvableBoard(rows, columns, mines, random.Below(rows * columns));
    milliseconds.push_back(1000.0 * double(std::clock() - start) / CLOCKS_PER_SEC);
    failures += nodes.empty();
  }
  std::ranges::sort(milliseconds);
  state.counters["median_ms"] = milliseconds[milliseconds.size() / 2];
  state.counters["worst_ms"] = milliseconds.back();
  state.counters["failures"] = failures;
}
BENCHMARK(GenerateBoard)
    ->ArgNames({"columns", "rows", "mines"})
    ->Args({8, 9, 8})
    ->Args({9, 10, 14})
    ->Args({9, 10, 19})
    ->Args({10, 15, 19})
    ->Iterations(20000)
    ->Unit(benchmark::kMicrosecond);
