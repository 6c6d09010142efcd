// The cost of simulating 100 balls of different sizes that lie in a heap and never come to rest.

#include <benchmark/benchmark.h>

#include "engine/core/World.h"
#include "engine/physics/Body2D.h"

namespace {

void AddWall(Vec2 place, Vec2 size) {
  SceneObject& wall = World::Get().AddObject("wall");
  wall.SetPosition(place);
  wall.Add<Collider2D>(Shape2D::Box(size));
}

void HundredBallsInAHeap(benchmark::State& state) {
  World::Get().Clear();
  Clock::Get().DriveByHand(NEVER);
  AddWall({0, -1}, {18, 2});
  AddWall({-9, 20}, {2, 40});
  AddWall({9, 20}, {2, 40});
  std::vector<Ref<Body2D>> balls;
  for (int i = 0; i < 100; ++i) {
    SceneObject& ball = World::Get().AddObject("ball");
    // Rows of eight, with a small sideways shift that changes from ball to ball, so that they
    // don't balance in straight columns. Ball 9 starts at (-4.7, 3).
    ball.SetPosition({float(i % 8) * 1.9f - 6.6f + float(i % 3) * 0.1f, float(i / 8) * 2 + 1});
    ball.Add<Collider2D>(Shape2D::Circle(0.6f + 0.1f * float(i % 4)));
    balls.emplace_back(ball.Add<Body2D>());
  }
  auto step = [&] {
    Clock::Get().Advance(PHYSICS_STEP);
    World::Get().Frame();
  };
  // Lets the balls fall and form the heap before the timing starts.
  for (int i = 0; i < 200; ++i) step();
  int frame = 0;
  for (auto _ : state) {
    // Kicks one ball upwards per step, in turn and beginning with ball 1, so that the heap stays
    // in motion; after 100 steps each has had one kick.
    balls[std::size_t(++frame) % balls.size()]->velocity.y += 8;
    step();
  }
  World::Get().Clear();
}
BENCHMARK(HundredBallsInAHeap)->Unit(benchmark::kMicrosecond);

}  // namespace
