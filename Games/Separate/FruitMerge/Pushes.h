#pragma once

#include "Games/Separate/FruitMerge/Tuning.h"

// How far fruits that have sunk into each other or into the box are moved out again in one physics step. The solver
// alone would leave them there when heavy fruits lie on light ones.
namespace Watermelon {

// How long a fruit has been at it, in physics steps in a row.
struct PushCounters {
  int sinceSpawn = 0;
  int pushedNeighbours = 0;
  int fromWall = 0, fromBottomWall = 0;
  // Grow with each step in which it was pushed and shrink slowly in the others.
  float fromWallGradual = 0, fromBottomWallGradual = 0;
  // Only those in which it also moved.
  int actuallyPushedFromWall = 0;

  void CountWallPush(bool isPushed, bool isPushedUp);
};
// What `sinceSpawn` says of a fruit that has found its place.
constexpr int SETTLED = 999999;

// A fruit and a neighbour that it overlaps.
struct Overlap {
  float depth = 0;
  // From the one that pushes to the one that is moved.
  Vec2 way{};
  bool isNewlySpawned = false;
  bool requireMoreOverlap = false;
};
// The move of the neighbour; zero when it stays.
Vec2 PushNeighbour(const Overlap& overlap, const PushCounters& pusher, const Tuning& tuning);

// A fruit that has long been pushed and is almost out of the wall is left as it is.
bool IsCloseEnough(Vec2 way, const PushCounters& fruit);

struct WallPush {
  // It stands too deep in the wall to be left there, even when it doesn't move in this step.
  bool isPushed = false;
  Vec2 move;
};
// `way` leads back into the box; `calmSeconds` have passed since the last drop or merge.
WallPush PushFromWall(Vec2 way, const PushCounters& fruit, float calmSeconds);

// The mass that a fruit needs to hold out at the wall, or 0 when it needs none.
float MassAgainstWall(const PushCounters& fruit, float normalWeight);

}  // namespace Watermelon
