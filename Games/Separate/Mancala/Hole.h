#pragma once

#include "Games/Separate/Mancala/Bot.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/WorldText.h"
#include "engine/physics/Body2D.h"
#include "engine/ui/EventSystem.h"

namespace Mancala {

class Hole;
class MancalaController;

// A stone. It is attracted by its hole, and pushes its neighbours aside.
class Ball : public Component {
 public:
  // ---- Set in the scene ----

  Ref<Body2D> myRigidbody2D;
  Ref<Sprite> sprite;
  // Null while it is waiting to be sown.
  Ref<Hole> currentHole;
  // The layers of the stones in pits, and of all others. The two layers don't collide, so that moving stones pass over
  // those in pits.
  int defaultLayer = 0, mancalaLayer = 0;
  int restingOrder = 0;
  // How it is attracted. x: a factor for its speed; y: the larger, the later it slows down; z: its speed.
  Vec3 coeffs;

  Vec2 Place() const { return Object().Position().XY(); }
  void SetCurrentHole(Hole* hole);
  // With a share below 1, its neighbours may overlap it, as if they were on top of each other.
  void SetRoom(float share);
  // Whether it has reached its hole, even if others have pushed it to the rim since.
  bool IsInsideHole() const { return hasArrived; }

  void OnFirstFrame() override;
  void OnPhysicsStep() override;

 private:
  bool IsCloseToHole() const;
  void GoToCenter();

  // Different for each stone, so that those that start together don't arrive at the same time.
  float bonusSpeed = 0;
  float secondsOnItsWay = 0;
  bool hasArrived = true;
};

// A pit or a store with its stones, including those that are still on their way.
class Hole : public Component, public ClickHandler {
 public:
  // ---- Set in the scene ----

  int index = 0;
  std::vector<Ref<Ball>> balls;
  Ref<MancalaController> mancalaController;
  Ref<Collider2D> myCollider2D;
  // The ends of the line along which the stones gather. In a pit, both are its centre.
  Vec2 left, right;
  // Stones slow down within `radius` of the hole, and collide with those of a pit within `collisionRadius`.
  float radius = 1, collisionRadius = 1;
  // The number of stones that fit side by side; more form a heap.
  int capacity = 1;

  Ref<WorldText> countText;
  // Lights up when a stone arrives, and faintly while the pit can be chosen.
  Ref<Sprite> border;
  AnimationCurve enterBallCurve;
  float timeToResetColor = 1;
  Ref<Particles> collectParticle, captureParticle;

  bool isMancala() const { return IsStore(index); }
  Player player() const { return OwnerOf(index); }
  Vec2 Place() const { return Object().Position().XY(); }
  Vec2 GetClosestPoint(Vec2 position) const { return {std::clamp(position.x, left.x, right.x), left.y}; }

  // How strongly it attracts its stones, from 1 to 0. It stops some time after the last one was added, as a crowd would
  // otherwise tremble for ever.
  float Pull() const;

  void AddBall(Ball& ball);
  std::vector<Ref<Ball>> ClearBalls();
  void GiveBallsTo(Hole& other);
  void Flash() { currentTime = 0; }
  // Lights up the border and plays the sound for a stone that has arrived.
  void CatchBall();
  // The effects for a store and for a pit.
  void CollectEffect() const { collectParticle->Play(); }
  void CaptureEffect() const { captureParticle->Play(); }

  void OnFirstFrame() override;
  void OnPhysicsStep() override { secondsSinceLastBall += PHYSICS_STEP; }
  void OnFrame() override;
  void OnClick(PointerEvent& event) override;

 private:
  void KeepThreeBalls();
  void CountBalls();
  void ShowBorder();

  int ballsInsideCount = 0;
  float secondsSinceLastBall = 0;
  // The progress of the border's flash, from 0 to 1.
  float currentTime = 1;
  float invitation = 0;
};

}  // namespace Mancala
