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

// A fruit, from the queue until it is merged into a larger one. At scale 1 it is one unit wide.
class Fruit : public Component, public ContactListener2D {
 public:
  // Frozen fruits touch nothing; live ones touch each other and the box.
  static int TriggerLayer() { return Layer("Trigger"); }
  static int DueLayer() { return Layer("Due"); }

  // ---- Set in the scene ----

  Ref<Body2D> rigidBody;
  // A round collider, an optional one that follows the outline, and the one of the two that is in use.
  Ref<Collider2D> collider, altCollider, activeCollider;
  Ref<Sprite> spriteRenderer, shadowSpriteRenderer;
  // Played where a merge creates a fruit of this kind, or where one is swept away.
  Ref<Particles> mergeEffect;
  // The colour of its splash, and of the line below it while the player aims.
  Color dotColor;
  // Added to its drawing order while it is in the queue.
  int queueOrder = 0;
  // How far below the fruit its shadow is, in world units.
  float shadowDrop = 0.1f;

  // ---- In the game ----

  int index = 0;
  // Unique in a game, and increasing in the order of creation.
  int ballId = 0;
  bool deleted = false;
  PushCounters counters;
  std::optional<PauseFreeTimer> timeOutOfBounds, timeSinceDropped;
  Ref<Sprite> warningCircle;
  // The position and the velocity one physics step ago. They aren't updated while a dropped fruit is still falling.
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
  // Gradually reduces the mass to its normal value. Does nothing if that has been started already.
  void ReduceMass(float normalWeight, float duration);
  void StopTweens();
  std::string ToString() const;

  // Called when it is reused from the pool as another fruit.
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
