// The cost of the world itself: copying a game's template, and many objects that do almost nothing.

#include <benchmark/benchmark.h>

#include "engine/core/World.h"

namespace {

struct Tile : Component {
  Ref<Tile> left, above;
  Event<int> onTap;
  Transient<std::vector<int>> flights;
  std::string text = "a";
  void Tap(int) {}
};

struct Board : Component {
  std::vector<Ref<Tile>> tiles;
};

// A board of 9 x 9 tiles, each of which is the parent of a label: 163 objects in all.
std::unique_ptr<SceneObject> BuildBoard() {
  auto root = std::make_unique<SceneObject>("board");
  Board& board = root->Add<Board>();
  for (int i = 0; i < 81; ++i) {
    SceneObject& object = root->AddChild("tile");
    Tile& tile = object.Add<Tile>();
    if (i % 9 > 0) tile.left = board.tiles[i - 1];
    if (i >= 9) tile.above = board.tiles[i - 9];
    tile.onTap.Bind(&tile, &Tile::Tap);
    object.AddChild("label").Add<Board>();
    board.tiles.emplace_back(tile);
  }
  return root;
}

void CopyTemplate(benchmark::State& state) {
  World::Get().Clear();
  auto original = BuildBoard();
  for (auto _ : state) {
    SceneObject& copy = Instantiate(*original);
    benchmark::DoNotOptimize(&copy);
    state.PauseTiming();
    World::Get().Clear();
    state.ResumeTiming();
  }
}
BENCHMARK(CopyTemplate)->Unit(benchmark::kMicrosecond);

struct Idle : Component {
  int frames = 0;
  void OnFrame() override { ++frames; }
};

void ThousandIdleObjects(benchmark::State& state) {
  World::Get().Clear();
  for (int i = 0; i < 1000; ++i) World::Get().AddObject("thing").Add<Idle>();
  for (auto _ : state) World::Get().Frame();
  World::Get().Clear();
}
BENCHMARK(ThousandIdleObjects)->Unit(benchmark::kMicrosecond);

}  // namespace
