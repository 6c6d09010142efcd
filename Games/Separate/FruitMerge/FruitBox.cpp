#include "Games/Separate/FruitMerge/FruitBox.h"

#include <fmt/format.h>

#include <cmath>

#include "toolkit/scene/Haptic.h"

namespace Watermelon {
namespace {

constexpr float SECONDS_OF_EFFECTS = 4;
// How fast the ring around a fruit that is too high pulsates, in radians per second.
constexpr float PULSE = 12;
// A fruit that has just been returned to the pool may still be read in the same frame.
constexpr float SECONDS_BEFORE_REUSE = 0.01f;

// The time after a drop in which a fruit isn't checked, and the time after which it no longer counts as falling.
constexpr float SECONDS_BEFORE_CHECKS = 0.7f, SECONDS_OF_FALLING = 2;
// While a fruit is still moving, and for MS_AFTER_MERGE after any merge, its time above the line counts as no more than
// MS_WHILE_MOVING.
constexpr int MS_WHILE_MOVING = 1000;
constexpr int MS_AFTER_MERGE = 700;
constexpr float STANDS_BELOW_SPEED = 0.4f;
// If more time than this passes between two checks, the rest doesn't count, as the game was paused.
constexpr float LONGEST_PAUSE = 0.3f;
// The minimum time that a fruit may be above the line. It is longer for fast fruits, as they are likely to fall back.
float PatienceMs(float speed) { return 1600 + 70 * speed; }

// Each drop is shifted by this distance to the left or right, which is too small to be visible. Otherwise round fruits
// that are dropped at the same position could balance on top of each other.
constexpr float OFF_THE_PLUMB = 0.01f;

}  // namespace

void FruitBox::SetUp() {
  for (int layer = 0; layer < LAYER_COUNT; ++layer) {
    Physics2D::Get().SetLayersCollide(Fruit::TriggerLayer(), layer, false);
  }
  for (const Ref<Fruit>& fruit : fruits) {
    fruitPools.emplace_back(*this, *fruit);
    mergeEffectPools.emplace_back(*this, *fruit->mergeEffect);
  }
  outOfBoundsEffectPool = Pool(*this, *outOfBoundsWarningCircle);
}

void FruitBox::ApplyTuning() {
  fruitPhysicsMaterial->friction = tuning.fruitFriction;
  wallPhysicsMaterial->friction = tuning.wallFriction;
}

Vec2 FruitBox::GetClampedPos(Vec2 pos, float radius) const {
  return {std::min(MaxX() - radius, std::max(MinX() + radius, pos.x)), std::max(BottomY() + radius, pos.y)};
}

// ---- Fruits come and go ----

Fruit& FruitBox::CreateFruit(Vec2 position, int kind) {
  Fruit& fruit = fruitPools.at(kind).Instantiate(position, {.doIfReusing = &Fruit::Reset});
  fruit.index = kind;
  fruit.ballId = ballN++;
  fruit.onCollision = [box = Ref(this)](Fruit& met, const Contact2D& contact) { box->OnContact(met, contact); };
  SetupCollider(fruit);
  SetupPhysics(fruit);
  SetFruitScale(fruit, Weight::Normal);
  return fruit;
}

void FruitBox::SetupCollider(Fruit& fruit) const {
  bool staysRound = tuning.useOnlyCircleColliders || (fruit.index == RASPBERRY && tuning.alwaysUseCircleForRaspberry) ||
                    (fruit.index == PEACH && tuning.alwaysUseCircleForPeach);
  fruit.SetCollider(!staysRound);
}

void FruitBox::SetupPhysics(Fruit& fruit) const {
  fruit.rigidBody->gravityScale = tuning.gravity;
  fruit.rigidBody->linearDrag = tuning.linearDrag;
  fruit.rigidBody->angularDrag = tuning.angularDrag;
}

float FruitBox::PreviewSize(int kind) const { return GetFruitSize(kind) * 0.8f * std::pow(0.93f, float(kind)); }

float FruitBox::CalcFruitWeight(int kind) const {
  return tuning.baseWeight * std::pow(GetFruitSize(kind), tuning.weightIncreasePower);
}

void FruitBox::SetFruitScale(Fruit& fruit, Weight weight) const {
  fruit.Object().SetLocalScale(GetFruitSize(fruit.index));
  float mass = CalcFruitWeight(fruit.index);
  if (weight == Weight::Falling) mass = mass * tuning.extraWeightFirstDropMultiplier + tuning.extraWeightFirstDropAdd;
  fruit.SetMass(mass);
}

void FruitBox::CheckFruitWeight(Fruit& fruit, float duration) {
  fruit.ReduceMass(CalcFruitWeight(fruit.index), duration);
}

void FruitBox::DestroyFruit(Fruit& fruit) {
  fruit.deleted = true;
  ShowWarning(fruit, false);
  fruit.StopTweens();
  fruit.DisablePhysics();
  fruitPools.at(fruit.index).DestroyAndReturnAfterDelay(fruit, SECONDS_BEFORE_REUSE);
}

void FruitBox::DeleteFruit(Fruit& fruit) {
  std::erase(allBalls, &fruit);
  std::erase(newlySpawnedFruits, &fruit);
  DestroyFruit(fruit);
}

void FruitBox::DoDeleteEffect(const Fruit& fruit) {
  Particles& effect = mergeEffectPools.at(fruit.index).PlayEffect(fruit.Object().Position(), SECONDS_OF_EFFECTS);
  effect.Object().SetLocalScale(GetFruitSize(fruit.index));
}

void FruitBox::Drop(Fruit& fruit) {
  fruit.rigidBody->isBullet = true;
  fruit.EnablePhysics();
  fruit.Object().SetPosition(fruit.Pos() + Vec2{fruit.ballId % 2 == 0 ? OFF_THE_PLUMB : -OFF_THE_PLUMB, 0});
  SetFruitScale(fruit, Weight::Falling);
  fruit.Velocity() = {0, tuning.initialDropSpeed};
  fruit.timeSinceDropped.emplace();
  allBalls.emplace_back(fruit);
  lastDroppedFruitId = fruit.ballId;
  lastDropFruitCollisionPoint.reset();
  if (std::exchange(haveTemporarilyMadeLowerBallsHeavier, false)) RestoreWeights();
  DidDropOrMerge();
}

bool FruitBox::HasSettledSince(const Diagnostics& before, float secondsWaited) const {
  constexpr float MOMENT = 0.2f;
  for (const PauseFreeTimer* timer :
       {&timeSinceLastPush, &timeSinceLastDropOrMerge, &timeSinceLastPotentialJiggle, &timeSinceLastShuffle}) {
    if (timer->Seconds() <= MOMENT) return false;
  }
  // A large pile must be calm for longer.
  if (allBalls.size() >= 15 && timeSinceLastShuffle.Seconds() <= 0.6f) return false;
  return diagnostics.jumpingCount == before.jumpingCount &&
         diagnostics.largeOverlappingCount == before.largeOverlappingCount &&
         (diagnostics.mediumOverlappingCount == before.mediumOverlappingCount || secondsWaited > 3);
}

bool FruitBox::IsOverfull() const {
  return std::ranges::any_of(allBalls, [](const Ref<Fruit>& fruit) {
    bool isFalling = fruit->timeSinceDropped && fruit->timeSinceDropped->Seconds() < 0.5f;
    return !isFalling && fruit->timeOutOfBounds &&
           float(fruit->timeOutOfBounds->Ms()) > 900 + 70 * fruit->Velocity().Length();
  });
}

void FruitBox::DidDropOrMerge() {
  timeSinceLastDropOrMerge.Reset();
  pushingDisabledTillNextDropOrMerge = madeLowerBallsHeavierSinceLastDropOrMerge = false;
}

void FruitBox::EnablePhysics() {
  for (const Ref<Fruit>& fruit : allBalls) fruit->EnablePhysics();
  physicsDisabled = false;
  DidDropOrMerge();
}

void FruitBox::DisablePhysics() {
  for (const Ref<Fruit>& fruit : allBalls) fruit->DisablePhysics();
  physicsDisabled = true;
}

void FruitBox::Clear() {
  for (const Ref<Fruit>& fruit : std::exchange(allBalls, {})) DestroyFruit(*fruit);
  newlySpawnedFruits.clear();
  lastDroppedFruitId = -1;
  currentHighestIndex = tuning.initialHighestIndex;
  timeSinceLastSpawn.reset();
  physicsDisabled = false;
  DidDropOrMerge();
  avJiggles.Reset();
}

// ---- Fruits meet ----

void FruitBox::OnContact(Fruit& fruit, const Contact2D& contact) {
  PrefixedLogWithTimer log("Fruit contact");
  auto* other = contact.other.Object().Get<Fruit>();
  bool isSideWall = leftWall == &contact.other || rightWall == &contact.other;
  if (IsLastDropped(fruit) && !lastDropFruitCollisionPoint && !isSideWall) lastDropFruitCollisionPoint = fruit.Pos();
  if (!other) {
    float speed = std::abs(fruit.PreviousVelocity().Dot(contact.normal));
    if (speed > tuning.minVelocityForWallCollideHaptic) Haptic::LightFeedback();
    return CheckFruitWeight(fruit);
  }
  if (other->deleted) {
    // It may have merged with another fruit a moment ago.
    return log.Warning("Fruit2 already deleted, but still got a collision - this can happen rarely...");
  }
  // Both fruits report the collision, and only the newer one handles it.
  if (fruit.ballId < other->ballId) return;
  float speed = std::abs(contact.relativeVelocity.Dot(contact.normal));
  if (speed > tuning.minVelocityForFruitCollideHaptic) Haptic::LightFeedback();
  if (fruit.index == other->index) return Merge(fruit, *other);
  CheckFruitWeight(fruit);
  CheckFruitWeight(*other);
}

void FruitBox::Merge(Fruit& fruit, Fruit& twin) {
  Haptic::MediumFeedback();
  Vec2 point = MergePoint(fruit, twin);
  int kind = fruit.index, next = kind + 1;
  DeleteFruit(fruit);
  DeleteFruit(twin);
  timeSinceLastSpawn.emplace();
  DidDropOrMerge();

  bool isNewHigh = next > currentHighestIndex;
  if (isNewHigh) currentHighestIndex = next;
  if (next < KIND_COUNT) {
    Fruit& merged = CreateFruit(point, next);
    allBalls.emplace_back(merged);
    newlySpawnedFruits.emplace_back(merged);
    merged.Velocity() = {0, tuning.initialMergedDropSpeed};
    DoDeleteEffect(merged);
    merged.Object().SetLocalScale(0);
    float size = GetFruitSize(next);
    Sequence(merged.Object())
        .ScaleTo(merged.Object(), {size, size}, tuning.mergeZoomInTime, Ease::OutBack)
        .At(tuning.mergeDelay)
        .Call([merged = Ref(merged)] { merged->EnablePhysics(); });
  }
  onMerge(kind, isNewHigh || next >= KIND_COUNT - 1);
}

// The position of the new fruit. It is close to the falling fruit, which then seems to swallow the other. If neither is
// falling, it is close to the higher one, or in the middle if both are at the same height or the tuning says so.
Vec2 FruitBox::MergePoint(const Fruit& fruit, const Fruit& twin) const {
  const Fruit& dropped = IsLastDropped(fruit) ? fruit : twin;
  const Fruit& other = &dropped == &fruit ? twin : fruit;
  auto between = [&](const Fruit& from, const Fruit& to) -> Vec2 {
    return {Lerp(from.Pos().x, to.Pos().x, tuning.mergePointX), Lerp(from.Pos().y, to.Pos().y, tuning.mergePointY)};
  };
  if (IsLastDropped(dropped) && dropped.PreviousVelocity().y <= -0.1f) return between(other, dropped);
  float rise = fruit.Pos().y - twin.Pos().y;
  if (tuning.mergePointOnlyForDroppedFruit || std::abs(rise) < 0.05f) return Lerp(fruit.Pos(), twin.Pos(), 0.5f);
  return rise > 0 ? between(twin, fruit) : between(fruit, twin);
}

// ---- Fruits stand too high ----

void FruitBox::ResetOutOfBoundsTimers() {
  for (const Ref<Fruit>& fruit : allBalls) fruit->timeOutOfBounds.reset();
}

void FruitBox::CheckAllOutOfBounds() {
  if (!timeSinceLastGameFinishCheck) timeSinceLastGameFinishCheck.emplace();
  float uncounted = std::max(0.f, timeSinceLastGameFinishCheck->Seconds() - LONGEST_PAUSE);
  for (const Ref<Fruit>& fruit : allBalls) {
    bool warns = CheckOutOfBounds(*fruit, uncounted);
    ShowWarning(*fruit, warns);
    if (warns) timeSinceLastSomethingOutOfBounds.Reset();
    if (warns && IsGameOver(*fruit)) {
      DisablePhysics();
      onFull();
      break;
    }
  }
  timeSinceLastGameFinishCheck.emplace();
}

bool FruitBox::CheckOutOfBounds(Fruit& fruit, float uncountedSeconds) {
  if (uncountedSeconds > 0 && fruit.timeOutOfBounds) {
    Log::Warning(
        fmt::format("CheckOutOfBounds - >300ms ({}) since last call, so reducing timers accordingly by {}s "
                    "(f.timeOutOfBounds:{})!",
                    timeSinceLastGameFinishCheck->ToString(), uncountedSeconds, fruit.timeOutOfBounds->ToString()));
    fruit.timeOutOfBounds->Subtract(uncountedSeconds, true);
  }
  if (fruit.timeSinceDropped) {
    float seconds = fruit.timeSinceDropped->Seconds();
    if (seconds < SECONDS_BEFORE_CHECKS) return false;
    if (seconds >= SECONDS_OF_FALLING) {
      fruit.rigidBody->isBullet = false;
      fruit.timeSinceDropped.reset();
    }
  }
  if (fruit.Top() <= OutOfBoundsTopY() + tuning.outOfBoundsLeniency) {
    fruit.timeOutOfBounds.reset();
    return false;
  }
  if (!fruit.timeOutOfBounds) {
    fruit.timeOutOfBounds.emplace();
    return false;
  }
  float speed = fruit.Velocity().Length();
  bool hasJustMerged = timeSinceLastSpawn && timeSinceLastSpawn->Ms() < MS_AFTER_MERGE;
  bool isMoving = speed > STANDS_BELOW_SPEED && float(fruit.timeOutOfBounds->Ms()) < PatienceMs(speed);
  if ((hasJustMerged || isMoving) && fruit.timeOutOfBounds->Ms() > MS_WHILE_MOVING) {
    fruit.timeOutOfBounds->SetMs(MS_WHILE_MOVING);
  }
  return true;
}

bool FruitBox::IsGameOver(const Fruit& fruit) const {
  auto ms = float(fruit.timeOutOfBounds->Ms());
  return !isHelping && ms > tuning.outOfBoundsBaseTimeLimit && ms >= PatienceMs(fruit.Velocity().Length());
}

void FruitBox::ShowWarning(Fruit& fruit, bool on) {
  if (!on) {
    if (fruit.warningCircle) outOfBoundsEffectPool.Destroy(*fruit.warningCircle);
    fruit.warningCircle = nullptr;
    return;
  }
  if (!fruit.warningCircle) fruit.warningCircle = outOfBoundsEffectPool.Instantiate();
  fruit.warningCircle->color.a = 0.7f + 0.3f * std::sin(fruit.timeOutOfBounds->Seconds() * PULSE);
  fruit.warningCircle->Object().SetPosition(fruit.Object().Position());
  fruit.warningCircle->Object().SetLocalScale(GetFruitSize(fruit.index));
}

// ---- Saved games ----

SavedFruit FruitBox::ToSaved(const Fruit& fruit) {
  return {.index = fruit.index,
          .position = fruit.Object().LocalPosition(),
          .rotation = fruit.Object().LocalRotation(),
          .velocity = fruit.Velocity(),
          .angularVelocity = fruit.rigidBody->angularVelocity,
          .ballId = fruit.ballId,
          .framesSinceSpawn = fruit.counters.sinceSpawn,
          .framesInARowThatPushedNeighbours = fruit.counters.pushedNeighbours,
          .framesInARowThatPushedFromWall = fruit.counters.fromWall,
          .framesInARowThatPushedFromBottomWall = fruit.counters.fromBottomWall,
          .timeOutOfBounds = fruit.timeOutOfBounds,
          .timeSinceDropped = fruit.timeSinceDropped};
}

Fruit& FruitBox::FromSaved(const SavedFruit& saved) {
  int nextId = ballN;
  Fruit& fruit = CreateFruit({}, saved.index);
  ballN = nextId;
  fruit.Object().SetLocalPosition(saved.position);
  fruit.Object().SetLocalRotation(saved.rotation);
  fruit.Velocity() = saved.velocity;
  fruit.rigidBody->angularVelocity = saved.angularVelocity;
  fruit.ballId = saved.ballId;
  fruit.counters.sinceSpawn = saved.framesSinceSpawn;
  fruit.counters.pushedNeighbours = saved.framesInARowThatPushedNeighbours;
  fruit.counters.fromWall = saved.framesInARowThatPushedFromWall;
  fruit.counters.fromBottomWall = saved.framesInARowThatPushedFromBottomWall;
  fruit.timeOutOfBounds = saved.timeOutOfBounds;
  fruit.timeSinceDropped = saved.timeSinceDropped;
  fruit.rigidBody->isBullet = saved.timeSinceDropped.has_value();
  return fruit;
}

void FruitBox::SaveTo(SavedBoard& board, int smallestKind) const {
  // While the player is being asked whether to resume, no time passes for the fruits.
  float waited = physicsDisabled && timeSinceLastGameFinishCheck ? timeSinceLastGameFinishCheck->Seconds() : 0;
  for (const Ref<Fruit>& fruit : allBalls) {
    if (fruit->index < smallestKind) continue;
    SavedFruit& saved = board.allBalls.emplace_back(ToSaved(*fruit));
    if (saved.timeOutOfBounds) saved.timeOutOfBounds->Subtract(waited, true);
  }
  for (const Ref<Fruit>& fruit : newlySpawnedFruits) {
    if (fruit->index >= smallestKind) board.newlySpawnedFruits.push_back(fruit->ballId);
  }
  board.ballN = ballN;
  board.timeSinceLastSpawn = timeSinceLastSpawn;
  board.currentHighestIndex = currentHighestIndex;
  board.lastDropFruitCollisionPoint = lastDropFruitCollisionPoint;
  board.lastDroppedFruitId = lastDroppedFruitId;
}

void FruitBox::Load(const SavedBoard& board) {
  for (const SavedFruit& saved : board.allBalls) {
    Fruit& fruit = FromSaved(saved);
    allBalls.emplace_back(fruit);
    if (!std::ranges::count(board.newlySpawnedFruits, saved.ballId)) continue;
    // A fruit that was still growing is restored at its full size. It pushes its neighbours away gently, as it would
    // otherwise throw them across the box.
    fruit.counters.sinceSpawn = SETTLED;
    newlySpawnedFruits.emplace_back(fruit);
  }
  ballN = board.ballN;
  timeSinceLastSpawn = board.timeSinceLastSpawn;
  currentHighestIndex = board.currentHighestIndex;
  lastDropFruitCollisionPoint = board.lastDropFruitCollisionPoint;
  lastDroppedFruitId = board.lastDroppedFruitId;
  // The time until the game is resumed doesn't count as time above the line.
  timeSinceLastGameFinishCheck.emplace();
  physicsDisabled = true;
}

}  // namespace Watermelon
