/*
 * Turns overlap depths and step counters into movements and masses, without moving a fruit itself
 * or keeping state between calls. The caller holds the PushCounters and passes them in. The
 * formulas read them so that a fruit that stays stuck is pushed harder as the steps go by.
 * Movement follows the consecutive counts, while the added mass follows the gradual ones, which
 * survive short interruptions.
 */
#include "Games/Separate/FruitMerge/Pushes.h"

#include <fmt/format.h>

#include <array>

#include "foundation/Enforce.h"

namespace Watermelon {
namespace {

// The factors build on each other: a depth of 1.7 gives 0.225 * 1.4 * 1.33 * 1.25, about 0.52,
// while 0.3 gives 0.1.
float AmountFor(float depth) {
  if (depth <= 0.4f) return 0.1f;
  float amount = depth > 0.7f ? 0.225f : 0.15f;
  if (depth > 1.0f) amount *= 1.4f;
  if (depth > 1.3f) amount *= 1.33f;
  if (depth > 1.6f) amount *= 1.25f;
  if (depth > 1.9f) amount *= 1.2f;
  return amount;
}

// New fruits push harder, to make room for themselves.
float EagernessOfNew(int stepsSinceSpawn) {
  if (stepsSinceSpawn <= 4) return 7.5f;
  if (stepsSinceSpawn <= 9) return 3;
  if (stepsSinceSpawn <= 14) return 1.5f;
  return 1;
}

// After many steps without success, small overlaps are tolerated.
bool HasGivenUp(float depth, int steps, float minOverlap) {
  // With a minOverlap of 0.13, overlaps below 0.195 are left alone from step 11 on, and those
  // below 0.26 from step 31 on.
  return steps >= 11 && (depth < 1.5f * minOverlap || (depth < 2 * minOverlap && steps > 30));
}

// The longer the pile has been calm, the larger an overlap must be to matter, and the more of it is corrected at once.
struct Patience {
  float after, tolerance, most, strength;
};
// The first entry whose `after` is below the calm time is used, so the order must stay descending.
// The -1 at the end matches a calm time of 0; without it the search could come up empty, and its
// result is dereferenced unchecked. Five calm seconds select the tolerance 0.03.
constexpr std::array PATIENCE{Patience{8, 0.04f, 1.5f, 1.35f}, Patience{6, 0.035f, 1.45f, 1.3f},
                              Patience{4, 0.03f, 1.3f, 1.2f}, Patience{2, 0.025f, 1.15f, 1.1f},
                              Patience{-1, 0.02f, 1, 1}};

}  // namespace

void PushCounters::CountWallPush(bool isPushed, bool isPushedUp) {
  if (!isPushed) {
    fromWall = fromBottomWall = 0;
    // Four steps without a push take back one step with a push.
    fromWallGradual = std::max(0.f, fromWallGradual - 0.25f);
    fromBottomWallGradual = std::max(0.f, fromBottomWallGradual - 0.25f);
    return;
  }
  ++fromWall;
  ++fromWallGradual;
  // A push that is only sideways leaves both bottom counters as they are, neither raised nor
  // reset.
  if (!isPushedUp) return;
  ++fromBottomWall;
  ++fromBottomWallGradual;
}

Vec2 PushNeighbour(const Overlap& overlap, const PushCounters& pusher, const Tuning& tuning) {
  float depth = overlap.depth;
  if (depth < tuning.pushAwayMinOverlap || (overlap.requireMoreOverlap && depth < 0.5f)) return {};
  int steps = pusher.pushedNeighbours;
  if (HasGivenUp(depth, steps, tuning.pushAwayMinOverlap)) return {};

  float amount = AmountFor(depth);
  for (int limit = 20; limit <= 100; limit += 20) {
    if (steps > limit) amount *= 1.1f;
  }
  Vec2 way = overlap.way;
  if (way.y > 0) {
    // Prefers pushing upwards, where there is space, especially if the lower fruit can't move down.
    int times = 1 + (pusher.fromBottomWall > 13) + (pusher.fromBottomWall > 33);
    for (int i = 0; i < times; ++i) {
      amount *= 1.5f;
      // The direction is normalized at the end, so this only makes it steeper; the length comes
      // from `amount`.
      way.y *= 1.2f;
    }
  }
  if (amount > 2) {
    Enforce::Fail(fmt::format(
        "Very high 'fixAmount' of {} - dir:({}, {}), overlap:{}, nInARowN:{}, nInARowB:{}, new:{}, "
        "nSinceSpawn:{}",
        amount, way.x, way.y, depth, steps, pusher.fromBottomWall, overlap.isNewlySpawned, pusher.sinceSpawn));
  }
  // Applied after the check above, so this factor doesn't count towards the limit of 2. The next
  // line still caps the movement at 0.15 more than the depth.
  if (overlap.isNewlySpawned) amount *= EagernessOfNew(pusher.sinceSpawn);
  return way.Normalized() * std::min(amount, depth + 0.15f);
}

bool IsCloseEnough(Vec2 way, const PushCounters& fruit) {
  return fruit.fromWall > 20 && std::abs(way.x) + std::abs(way.y) < 0.1f;
}

WallPush PushFromWall(Vec2 way, const PushCounters& fruit, float calmSeconds) {
  int steps = fruit.fromWall;
  const Patience& patience = *std::ranges::find_if(PATIENCE, [&](const Patience& p) { return calmSeconds > p.after; });

  WallPush push;
  if (std::abs(way.x) > patience.tolerance) {
    push.isPushed = true;
    // From step 10 on, the fruit moves sideways only in even steps, though isPushed is reported in
    // odd ones too. At step 12, a way.x of 0.5 allows 0.5 * 0.15 + 0.1, so it moves by 0.175.
    if (steps < 10 || steps % 2 == 0) {
      float part = steps < 8 ? 0.1f : steps < 15 ? 0.15f : steps < 22 ? 0.2f : steps < 29 ? 0.25f : 0.3f;
      float amount = std::abs(way.x) * part + 0.1f;
      push.move.x = std::clamp(way.x, -amount, amount);
    }
  }
  if (way.y > patience.tolerance) {
    push.isPushed = true;
    float part = steps < 6 ? 0.2f : steps < 11 ? 0.3f : steps < 16 ? 0.4f : steps < 21 ? 0.5f : 0.6f;
    push.move.y = std::min(patience.strength * (way.y * part + 0.1f), way.y * patience.most);
  }
  return push;
}

// With a normal weight of 1 and both counts equal, 10 steps give 8.5, 20 give 17.5 and 35 give
// 35.5.
float MassAgainstWall(const PushCounters& fruit, float normalWeight) {
  float wall = fruit.fromWallGradual, bottom = fruit.fromBottomWallGradual;
  if (bottom < 10 && wall < 15) return 0;
  float mass = 2 * normalWeight + (bottom < 5 ? 0.5f : 6.5f);
  if (bottom < 20 && wall < 30) return mass;
  mass = 2 * mass + 0.5f;
  if (bottom >= 35) return 2 * mass + 0.5f;
  return wall >= 50 ? 1.25f * mass + 0.125f : mass;
}

}  // namespace Watermelon
