#pragma once

#include <functional>

#include "BrenvikFramework/Sequence.h"
#include "Games/Separate/FruitMerge/Pushes.h"
#include "Games/Separate/FruitMerge/SavedBoard.h"
#include "engine/core/Layers.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"
#include "engine/physics/Physics2D.h"

namespace Watermelon {

// A fruit, from its place in the queue until it becomes part of a larger one. At scale 1 it is one unit wide.
class Fruit : public Component, public ContactListener2D {
 public:
  // Frozen fruits touch nothing; live ones touch each other and the box.
  static int TriggerLayer() { return Layer("Trigger"); }
  static int DueLayer() { return Layer("Due"); }

  // ---- Set in the scene ----

  Ref<Body2D> rigidBody;
  // Round; and one that follows its outline, if it has one. The active one of the two is on.
  Ref<Collider2D> collider, altCollider, activeCollider;
  Ref<Sprite> spriteRenderer, shadowSpriteRenderer;
  // Played where this kind comes into being or is swept away.
  Ref<Particles> mergeEffect;
  // Of its splash, and of the line below it while the player aims.
  Color dotColor;
  // How much farther in front it is drawn while it waits in the queue.
  int queueOrder = 0;
  // How far its shadow falls, in units of the world.
  float shadowDrop = 0.1f;

  // ---- In the game ----

  int index = 0;
  // Unique in a game, in the order in which fruits were made.
  int ballId = 0;
  bool deleted = false;
  PushCounters counters;
  std::optional<PauseFreeTimer> timeOutOfBounds, timeSinceDropped;
  Ref<Sprite> warningCircle;
  // As they were one physics step ago.
  std::optional<Vec2> previousFramePos, previousFrameVelocity;
  std::function<void(Fruit&, const Contact2D&)> onCollision;

  Vec2 Pos() const { return Object().Position().XY(); }
  float Radius() const { return Object().LocalScale().x / 2; }
  float Top() const { return Pos().y + Radius(); }
  Vec2& Velocity() const { return rigidBody->velocity; }
  Vec2 PreviousVelocity() const { return previousFrameVelocity.value_or(Velocity()); }

  void SetCollider(bool useAltColliderIfAvailable);
  bool IsPhysicsEnabled() const { return rigidBody->kind == BodyKind::Dynamic; }
  void EnablePhysics();
  void DisablePhysics();
  void SetAlpha(float alpha);
  void SetInQueue(bool on);

  void SetMass(float mass);
  // Brings the mass down to its normal weight; does nothing while that goes on or has been done.
  void ReduceMass(float normalWeight, float duration);
  void StopTweens();
  std::string ToString() const;

  // For one that comes back from its pool as another fruit.
  void Reset();

  void OnCreate() override { DisablePhysics(); }
  void OnFrame() override;
  void OnCollisionEnter(const Contact2D& contact) override;

 private:
  Transient<Sequence> weightReduction;
  bool weightIsReduced = false;
  bool isInQueue = false;
};

}  // namespace Watermelon
