// The cost of two busy screens: one with 1,000 sprites and 200 texts, and one with 100 effects.

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "engine/base/Clock.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Window.h"
#include "engine/draw/WorldText.h"

namespace {

// Grows with each call of the replaced operator new below, whichever benchmark runs, so only the
// difference between two readings means something.
long allocations = 0;

}  // namespace

// Replaces the global operator for the whole program, so allocations made inside the standard
// containers count too. The memory comes from malloc, which is why both forms of delete below must
// hand it to free.
[[gnu::noinline]] void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace {

// The window is created by the first call and then shared by the benchmarks that follow.
Window& OpenWindow() {
  static Window window({.headless = true});
  return window;
}

SceneObject& AddObject(int i) {
  SceneObject& object = World::Get().AddObject("thing");
  // Fills a grid of 25 columns and 40 rows, row by row: i = 26 is column 1 of row 1, at (-2.48,
  // -4.56). From i = 1000 on, the places repeat.
  object.SetPosition({float(i % 25) * 0.22f - 2.7f, float(i / 25 % 40) * 0.24f - 4.8f});
  return object;
}

void FillWorld() {
  World::Get().Clear();
  const char* pictures[] = {"art/chess/pawn", "art/chess/king", "art/chess/square-dark", "art/chess/queen"};
  for (int i = 0; i < 1000; ++i) AddObject(i).Add<Sprite>(FindPicture(pictures[i % 4])).size = {0.2f, 0.2f};
  // Steps of five spread the 200 texts over all 40 rows, five in each; the last one has i = 995.
  for (int i = 0; i < 200; ++i) AddObject(i * 5).Add<WorldText>("Text " + std::to_string(i), TextStyle{24});
}

// Collecting, sorting and laying out a frame, without the renderer.
void OurWork(benchmark::State& state) {
  OpenWindow();
  FillWorld();
  Painter painter;
  DrawList list;
  Vec2 size = Screen::Get().Size();
  auto draw = [&] {
    painter.Begin(Camera::MainView().On(size), size);
    list.Draw(painter, ~0u);
  };
  // Draws a few frames before the count is read, so that memory which is only needed at first
  // isn't blamed on the measured frames.
  for (int i = 0; i < 3; ++i) draw();
  long before = allocations;
  for (auto _ : state) draw();
  state.counters["allocations"] = benchmark::Counter(double(allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(OurWork)->Unit(benchmark::kMillisecond);

void WholeFrame(benchmark::State& state) {
  Window& window = OpenWindow();
  FillWorld();
  for (auto _ : state) window.ShowFrame();
  state.counters["draw calls"] = window.DrawCalls();
}
BENCHMARK(WholeFrame)->Unit(benchmark::kMillisecond);

void HundredEffects(benchmark::State& state) {
  Window& window = OpenWindow();
  World::Get().Clear();
  // The effects age by 1/60 s per iteration, however long the iteration really takes.
  Clock::Get().DriveByHand(UtcTime{});
  ParticleStyle style = Effects::Pop();
  style.burst = 20;
  // Keeps the effects busy for as many iterations as the benchmark chooses to run.
  style.loops = true;
  for (int i = 0; i < 100; ++i) AddObject(i * 10).Add<Particles>(style);
  Painter painter;
  DrawList list;
  Vec2 size = Screen::Get().Size();
  for (auto _ : state) {
    Clock::Get().Advance(1 / 60.);
    World::Get().Frame();
    painter.Begin(Camera::MainView().On(size), size);
    list.Draw(painter, ~0u);
  }
  // The loop draws only into its own painter, so one real frame is needed before the window can
  // tell its draw calls.
  window.ShowFrame();
  state.counters["draw calls"] = window.DrawCalls();
}
BENCHMARK(HundredEffects)->Unit(benchmark::kMillisecond);

}  // namespace
