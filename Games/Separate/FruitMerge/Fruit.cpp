/*
 * Switches a fruit between its states: frozen or live, queued or not, with a special mass or the
 * normal one. The body's kind and the layer change together, so that a frozen fruit is neither
 * moved by forces nor touched by others. Reset prepares a used fruit for its next life.
 */
#include "Games/Separate/FruitMerge/Fruit.h"

#include <fmt/format.h>

namespace Watermelon {

void Fruit::SetCollider(bool useAltColliderIfAvailable) {
  // Without an alternative, the colliders stay as they are; otherwise exactly one of the two is
  // enabled.
  if (!altCollider) return;
  activeCollider = useAltColliderIfAvailable ? altCollider : collider;
  collider->SetEnabled(activeCollider == collider);
  altCollider->SetEnabled(activeCollider == altCollider);
}

void Fruit::EnablePhysics() {
  rigidBody->kind = BodyKind::Dynamic;
  Object().layer = DueLayer();
}

void Fruit::DisablePhysics() {
  rigidBody->kind = BodyKind::Kinematic;
  Object().layer = TriggerLayer();
}

void Fruit::SetAlpha(float alpha) {
  spriteRenderer->color.a = alpha;
  shadowSpriteRenderer->color.a = alpha;
}

void Fruit::SetInQueue(bool on) {
  // Keeps the offset from being added or taken away twice.
  if (isInQueue == on) return;
  isInQueue = on;
  spriteRenderer->order += on ? queueOrder : -queueOrder;
  shadowSpriteRenderer->order += on ? queueOrder : -queueOrder;
}

void Fruit::SetMass(float mass) {
  // A reduction that is still running would overwrite the new mass.
  weightReduction->Kill();
  weightIsReduced = false;
  rigidBody->mass = mass;
}

void Fruit::ReduceMass(float normalWeight, float duration) {
  // The flag stays set after the reduction has ended, until SetMass or Reset clears it, so
  // repeated calls do nothing.
  if (weightIsReduced || rigidBody->mass == normalWeight) return;
  weightIsReduced = true;
  weightReduction = Sequence(Object()).Value(rigidBody->mass, normalWeight, duration,
                                             [body = rigidBody](float mass) { body->mass = mass; });
}

void Fruit::StopTweens() { Sequence::KillAllWithin(Object()); }

std::string Fruit::ToString() const {
  return fmt::format(
      "[id:{}, idx:{}, pos:({:.2f}, {:.2f}), nSinceSpawn:{}, nInARowNeighbours:{}, nInARowWall:{},g:{:.2f},a:{} "
      "(bot:{},g:{:.2f}), phys:{}, del:{}, vel:({:.2f}, {:.2f}), prevVel:({:.2f}, {:.2f}), mass:{}]",
      ballId, index, Pos().x, Pos().y, counters.sinceSpawn, counters.pushedNeighbours, counters.fromWall,
      counters.fromWallGradual, counters.actuallyPushedFromWall, counters.fromBottomWall,
      counters.fromBottomWallGradual, IsPhysicsEnabled(), deleted, Velocity().x, Velocity().y, PreviousVelocity().x,
      PreviousVelocity().y, rigidBody->mass);
}

void Fruit::Reset() {
  weightIsReduced = deleted = false;
  // The two gradual counters survive; the others return to their defaults.
  counters = {.fromWallGradual = counters.fromWallGradual, .fromBottomWallGradual = counters.fromBottomWallGradual};
  timeOutOfBounds.reset();
  timeSinceDropped.reset();
  previousFrameVelocity.reset();
  Object().SetRotation({});
  SetAlpha(1);
  SetInQueue(false);
}

// The fruit rotates, but its shadow is always below it.
void Fruit::OnFrame() {
  float scale = Object().LocalScale().x;
  if (scale <= 0) return;
  // The inverse rotation cancels the fruit's own, and the division turns world units into local
  // ones: a drop of 0.1 at scale 2 becomes 0.05.
  shadowSpriteRenderer->Object().SetLocalPosition(Object().LocalRotation().Inverse() * Vec3{0, -shadowDrop / scale, 0});
}

void Fruit::OnCollisionEnter(const Contact2D& contact) {
  if (!deleted && onCollision) onCollision(*this, contact);
}

}  // namespace Watermelon
