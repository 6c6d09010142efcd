// How long the computer thinks about a chess move at its full strength, with one to eight threads, if it has only
// analysed the first position of the game before.

#include <benchmark/benchmark.h>

#include <chrono>

#include "Games/Separate/66_CHESS2/Engine/AlphaBeta2.h"

static void Answer(benchmark::State& state, const char* fen) {
  using namespace std::chrono;
  Chess::Board board(fen);
  for (auto _ : state) {
    Chess::AlphaBeta2 search(int(state.range(0)));
    search.IDASParallel(Chess::Board(), 0);
    auto start = steady_clock::now();
    benchmark::DoNotOptimize(search.IDASParallel(board, 0));
    state.SetIterationTime(duration<double>(steady_clock::now() - start).count());
  }
}

static void OnThreads(benchmark::internal::Benchmark* benchmark) {
  for (int threads : {1, 2, 4, 6, 8}) benchmark->Arg(threads);
  benchmark->UseManualTime()->Unit(benchmark::kMillisecond);
}

BENCHMARK_CAPTURE(Answer, opening, "rnbqkbnr/pppppppp/8/8/4P3/8/PPPP1PPP/RNBQKBNR b KQkq e3 0 1")->Apply(OnThreads);
BENCHMARK_CAPTURE(Answer, middleGame, "r2q1rk1/1b2bppp/p2ppn2/1pn5/3NPP2/1BN1B3/PPP1Q1PP/R4RK1 b - - 0 1")
    ->Apply(OnThreads);
BENCHMARK_CAPTURE(Answer, manyCaptures, "r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R b KQkq - 0 1")
    ->Apply(OnThreads);
BENCHMARK_CAPTURE(Answer, endGame, "3r2k1/1q3ppp/4p3/8/8/2Q3P1/5P1P/2R3K1 b - - 0 1")->Apply(OnThreads);
