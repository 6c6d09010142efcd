// The cost of saving a game in progress after a move: encoding its board, and passing it to the store.

#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/base/Store.h"
#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"

namespace {

constexpr int FIELDS = 10'000;
// Typical widths of the values in saved games: flags, digits, squares, scores.
constexpr int WIDTHS[] = {1, 4, 7, 24};

std::string Pack() {
  Base64Writer writer;
  for (int i = 0; i < FIELDS; ++i) writer.Add(i, WIDTHS[i % 4]);
  return writer.OutputToString();
}

void PackFields(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(Pack());
}
BENCHMARK(PackFields)->Unit(benchmark::kMicrosecond);

void UnpackFields(benchmark::State& state) {
  std::string text = Pack();
  for (auto _ : state) {
    Base64Reader reader(text);
    for (int i = 0; i < FIELDS; ++i) benchmark::DoNotOptimize(reader.ReadInt(WIDTHS[i % 4]));
  }
}
BENCHMARK(UnpackFields)->Unit(benchmark::kMicrosecond);

// One of 20 saved games of 100 kB changes. The frame only waits for Flush; the whole store is written in the
// background.
void FlushTwoMegabytes(benchmark::State& state) {
  auto folder = std::filesystem::temp_directory_path() / "bench_saving";
  {
    Store store(folder / "store");
    for (int game = 0; game < 20; ++game) {
      store.SetString("Model.game" + std::to_string(game), std::string(100'000, char('a' + game)));
    }
    store.FlushAndWait();
    std::string board(100'000, 'x');
    for (auto _ : state) {
      ++board[50'000];
      store.SetString("Model.game7", board);
      store.Flush();
    }
  }
  std::filesystem::remove_all(folder);
}
BENCHMARK(FlushTwoMegabytes)->Unit(benchmark::kMicrosecond);

// Saving when the app is paused, which has to wait until everything is on the disk.
void FlushTwoMegabytesAndWait(benchmark::State& state) {
  auto folder = std::filesystem::temp_directory_path() / "bench_saving";
  {
    Store store(folder / "store");
    for (int game = 0; game < 20; ++game) store.SetString("game" + std::to_string(game), std::string(100'000, 'a'));
    int move = 0;
    for (auto _ : state) {
      store.SetInt("move", ++move);
      store.FlushAndWait();
    }
  }
  std::filesystem::remove_all(folder);
}
BENCHMARK(FlushTwoMegabytesAndWait)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
