/*
 * Keeps fruits from overlapping each other and the walls in every physics step, and deals with a
 * pile that won't calm down. Movement is measured first, then fruits above the line are looked
 * for, and then overlapping fruits are shifted apart. The timers and an average of recent pushes
 * and jumps decide how much of this happens. A calm pile is left alone, while one that keeps
 * jittering gets no more pushes until the next drop or merge, and its lower fruits may become
 * heavier for a while.
 */
#include "Games/Separate/FruitMerge/FruitBox.h"
#include "engine/base/Random.h"
#include "foundation/Enforce.h"

// What the box does in each physics step to keep its fruits from overlapping and jittering.
namespace Watermelon {
namespace {

// The distances per step from which a movement counts as a jump, or as restless.
constexpr float JUMP = 0.05f, SHUFFLE = 0.0025f;
// Below this height only vertical movements count, as fruits may still roll into place.
constexpr float LOW = -6;
constexpr float FAR_OUTSIDE = 4;

constexpr float SECONDS_OF_REST = 0.6f;
// If the last drop or merge is longer ago than this and the average of restless steps exceeds
// MOST_JIGGLES, pushing stops, as it may itself keep the pile moving.
constexpr float SECONDS_BEFORE_GIVING_UP = 4;
constexpr float MOST_JIGGLES = 0.4f;
constexpr float SECONDS_BEFORE_HELPING = 10;
constexpr float SECONDS_BEFORE_SLEEP = 10, SECONDS_WITHOUT_EVENTS = 5;
constexpr float SECONDS_OF_HEAVINESS = 4;

}  // namespace

void FruitBox::OnPhysicsStep() {
  if (physicsDisabled) return;
  PrefixedLogWithTimer log("FruitBox step");
  ++updateN;
  SurveyMovement();
  float calm = timeSinceLastDropOrMerge.Seconds();
  if (pushingDisabledTillNextDropOrMerge) {
    // timeSinceNoShuffle restarts whenever the pile is at rest, so a high value means that it has
    // been restless for that long.
    bool neverRests = timeSinceNoShuffle.Seconds() > SECONDS_BEFORE_HELPING && calm > SECONDS_BEFORE_HELPING;
    if (neverRests && !madeLowerBallsHeavierSinceLastDropOrMerge) TemporarilyMakeLowerBallsHeavier();
    return;
  }
  // A fruit above the line keeps resetting its timer in CheckAllOutOfBounds, so the box can't fall
  // asleep while a warning is shown.
  bool isAsleep = calm > SECONDS_BEFORE_SLEEP && timeSinceLastPush.Seconds() > SECONDS_WITHOUT_EVENTS &&
                  timeSinceLastSomethingOutOfBounds.Seconds() > SECONDS_WITHOUT_EVENTS;
  if (isAsleep) return;
  if (updateN % 2 == 0) CheckAllOutOfBounds();
  // The check above freezes the box when the game is lost, and frozen fruits must not be moved.
  if (physicsDisabled) return;
  bool hasPushed = SeparateAll();
  if (hasPushed) timeSinceLastPush.Reset();
  avJiggles.Add(hasPushed || jumpsInStep > 0);
  pushingDisabledTillNextDropOrMerge = calm > SECONDS_BEFORE_GIVING_UP && avJiggles.Average() > MOST_JIGGLES;
}

void FruitBox::SurveyMovement() {
  jumpsInStep = 0;
  int shuffles = 0;
  for (const Ref<Fruit>& fruit : allBalls) {
    Vec2 position = fruit->Pos();
    if (fruit->previousFramePos) {
      if (IsLastDropped(*fruit) && !lastDropFruitCollisionPoint) continue;
      Vec2 way = position - *fruit->previousFramePos;
      float distance = way.Length();
      jumpsInStep += distance > JUMP;
      bool counts = std::abs(way.y) > 1e-5f || position.y > LOW;
      // In a pile of more than 15 fruits, a single restless one is enough to exceed the limit of 1
      // below. With 15 or fewer, it takes two.
      if (distance > SHUFFLE && counts) shuffles += allBalls.size() > 15 ? 2 : 1;
    }
    fruit->previousFrameVelocity = fruit->Velocity();
    fruit->previousFramePos = position;
  }
  diagnostics.jumpingCount += jumpsInStep;
  if (jumpsInStep > 0) timeSinceLastPotentialJiggle.Reset();
  if (shuffles > 1) {
    timeSinceLastShuffle.Reset();
  } else if (timeSinceLastShuffle.Seconds() > SECONDS_OF_REST) {
    timeSinceNoShuffle.Reset();
  }
}

bool FruitBox::SeparateAll() {
  bool hasPushed = false;
  // Iterates over a copy, as the loop erases fruits from the original.
  for (const Ref<Fruit>& fruit : std::vector(newlySpawnedFruits)) {
    bool fromWall = PushAwayFromWall(*fruit);
    int neighbours = PushAwayNeighbours(*fruit, {.isNewlySpawned = true}, tuning.maxChainPush);
    ++fruit->counters.sinceSpawn;
    if (fromWall || neighbours > 0) {
      hasPushed = true;
    } else {
      // With nothing left to push, it becomes an ordinary fruit, which the loop below already
      // handles in this same step.
      std::erase(newlySpawnedFruits, fruit);
      fruit->counters.sinceSpawn = SETTLED;
    }
  }
  for (const Ref<Fruit>& fruit : allBalls) {
    if (std::ranges::count(newlySpawnedFruits, fruit)) continue;
    // Only about half of the fruits in each step, or the whole pile would shake.
    if (Random::Get().NextDouble() < 0.5 && PushAwayFromWall(*fruit)) {
      PushAwayNeighbours(*fruit, {}, tuning.maxChainPush);
      hasPushed = true;
    } else if (updateN % 5 == 4) {
      // The right side of |= is evaluated even if hasPushed is already true, whereas || would skip
      // the push.
      hasPushed |= PushAwayNeighbours(*fruit, {.requireMoreOverlap = true}, 1) > 0;
    }
  }
  return hasPushed;
}

// Treats fruits as circles and shifts those that overlap this one. A push that is passed on gets
// the pushing fruit as sourceFruit. It then spares that fruit and only moves fruits that are
// higher, and canChainPush drops by one each time, which ends the recursion.
int FruitBox::PushAwayNeighbours(Fruit& fruit, const Overlap& kind, int canChainPush, const Fruit* sourceFruit) {
  if (!fruit.IsPhysicsEnabled()) return 0;
  int count = 0;
  for (const Ref<Fruit>& other : allBalls) {
    // Two fruits of the same kind are about to merge.
    if (other == &fruit || other == sourceFruit || other->index == fruit.index) continue;
    Overlap overlap = kind;
    overlap.way = other->Pos() - fruit.Pos();
    // Radii of 0.5 and 0.7 at a distance of 1.1 give a depth of 0.1. Zero or less means that they
    // don't overlap.
    overlap.depth = fruit.Radius() + other->Radius() - overlap.way.Length();
    if (overlap.depth <= 0 || (sourceFruit && overlap.way.y <= 0)) continue;
    diagnostics.CountOverlap(overlap.depth, tuning.largeFruitOverlapThreshold);

    Vec2 move = PushNeighbour(overlap, fruit.counters, tuning);
    if (move == Vec2{}) continue;
    MoveFruit(*other, move);
    ++count;
    // Pushes are only passed on by a fruit that is itself being lifted from the bottom, as those
    // on top of it must make room.
    if (canChainPush > 0 && fruit.counters.fromBottomWall > 0) {
      ++diagnostics.chainPushCount;
      count += PushAwayNeighbours(*other, {}, canChainPush - 1, &fruit);
    }
  }
  // Counts calls in a row that moved something, so one call without a push starts it again at 0.
  fruit.counters.pushedNeighbours = count > 0 ? fruit.counters.pushedNeighbours + 1 : 0;
  return count;
}

bool FruitBox::PushAwayFromWall(Fruit& fruit) {
  // With the left wall's edge at -3 and a radius of 0.5, a fruit at x = -2.7 is clamped to -2.5,
  // so way.x is 0.2. way.y is never negative, as there is no upper limit.
  Vec2 way = GetClampedPos(fruit.Pos(), fruit.Radius()) - fruit.Pos();
  if (std::max(std::abs(way.x), way.y) >= FAR_OUTSIDE && !std::exchange(failedEnforceAlready, true)) {
    Enforce::Fail("Fruit is waaaay out of bounds!?: " + fruit.ToString());
  }
  diagnostics.CountOverlap(std::max(way.x, way.y), tuning.largeWallOverlapThreshold);

  PushCounters& counters = fruit.counters;
  if (IsCloseEnough(way, counters)) return false;
  WallPush push = PushFromWall(way, counters, timeSinceLastDropOrMerge.Seconds());
  // Must be read before CountWallPush updates the counters, to recognize the step in which the
  // pushing ends and the extra mass can go.
  bool wasPushing = counters.fromWall > 0;
  counters.CountWallPush(push.isPushed, way.y > 0);
  if (push.move == Vec2{}) {
    counters.actuallyPushedFromWall = 0;
    if (wasPushing) CheckFruitWeight(fruit);
    return false;
  }
  ++counters.actuallyPushedFromWall;
  // Slows its fall by a fifth, for example from -2 to -1.6, so that it sinks back less quickly.
  if (push.move.y > 0 && fruit.Velocity().y < 0) fruit.Velocity().y *= 0.8f;
  MoveFruit(fruit, push.move);
  float mass = MassAgainstWall(counters, CalcFruitWeight(fruit.index));
  // Only ever raises the mass, so a fruit that is already heavier, such as one just dropped, keeps
  // its weight.
  if (mass > fruit.rigidBody->mass) fruit.SetMass(mass);
  return true;
}

void FruitBox::MoveFruit(Fruit& fruit, Vec2 way) { fruit.Object().SetPosition(fruit.Object().Position() + way); }

// Settles a pile that doesn't come to rest, by making the fruits on the ground and those deep in the pile heavier.
void FruitBox::TemporarilyMakeLowerBallsHeavier() {
  Log::Info("TemporarilyMakeLowerBallsHeavier()");
  madeLowerBallsHeavierSinceLastDropOrMerge = haveTemporarilyMadeLowerBallsHeavier = true;
  ++diagnostics.timesMadeLowerBallsHeavier;
  // Starts at the bottom, which also gives a valid height if the box is empty.
  float top = BottomY();
  for (const Ref<Fruit>& fruit : allBalls) top = std::max(top, fruit->Pos().y);
  for (const Ref<Fruit>& fruit : allBalls) {
    bool isResting = fruit->Pos().y - fruit->Radius() < BottomY() + 0.03f;
    if (!isResting && top - fruit->Pos().y < 5) continue;
    // A mass of 2 becomes 4.5 deep in the pile, and 9.75 for a fruit on the ground.
    float mass = fruit->rigidBody->mass * 1.5f + 1.5f;
    fruit->SetMass(isResting ? mass * 1.5f + 3 : mass);
  }
  Utils::DoAfterDelay(*this, SECONDS_OF_HEAVINESS, [box = Ref(this)] {
    // If a fruit was dropped in the meantime, Drop has already restored the weights and cleared
    // the flag.
    if (box->haveTemporarilyMadeLowerBallsHeavier) box->RestoreWeights();
  });
}

void FruitBox::RestoreWeights() {
  for (const Ref<Fruit>& fruit : allBalls) {
    fruit->SetMass(fruit->rigidBody->mass);
    CheckFruitWeight(*fruit);
  }
}

}  // namespace Watermelon
