#pragma once

#include "Games/Separate/FruitMerge/Tuning.h"

// Calculates how far fruits that overlap each other or the box are moved apart in a physics step. The physics engine
// alone would leave heavy fruits inside light ones.
namespace Watermelon {

// For how many consecutive physics steps a fruit has been new, pushed its neighbours, or been pushed away from a wall.
struct PushCounters {
  int sinceSpawn = 0;
  int pushedNeighbours = 0;
  int fromWall = 0, fromBottomWall = 0;
  // Increase with each step in which it is pushed, and slowly decrease in the others.
  float fromWallGradual = 0, fromBottomWallGradual = 0;
  // Only counts steps in which it was also moved.
  int actuallyPushedFromWall = 0;

  void CountWallPush(bool isPushed, bool isPushedUp);
};
// The value of `sinceSpawn` for a fruit that has settled.
constexpr int SETTLED = 999999;

// A fruit and a neighbour that it overlaps.
struct Overlap {
  float depth = 0;
  // From the pushing fruit to the one that is moved.
  Vec2 way{};
  bool isNewlySpawned = false;
  bool requireMoreOverlap = false;
};
// Returns the movement of the neighbour, which may be zero.
Vec2 PushNeighbour(const Overlap& overlap, const PushCounters& pusher, const Tuning& tuning);

// Whether a fruit that has been pushed for a long time is almost out of the wall, and can be left as it is.
bool IsCloseEnough(Vec2 way, const PushCounters& fruit);

struct WallPush {
  // Whether it is too deep inside the wall to be left there, even if it isn't moved in this step.
  bool isPushed = false;
  Vec2 move;
};
// `way` is the way back into the box, `calmSeconds` the time since the last drop or merge.
WallPush PushFromWall(Vec2 way, const PushCounters& fruit, float calmSeconds);

// The mass that a fruit needs to hold its position at the wall, or 0 if its normal mass is enough.
float MassAgainstWall(const PushCounters& fruit, float normalWeight);

}  // namespace Watermelon
