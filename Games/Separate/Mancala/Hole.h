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

// A stone. Its hole draws it in, and it pushes its neighbours aside.
class Ball : public Component {
 public:
  // ---- Set in the scene ----

  Ref<Body2D> myRigidbody2D;
  Ref<Sprite> sprite;
  // None while it waits to be sown.
  Ref<Hole> currentHole;
  // Stones in pits meet only each other, so that those on their way pass over them.
  int defaultLayer = 0, mancalaLayer = 0;
  int restingOrder = 0;
  // How it is drawn in. x: a factor of its speed; y: the larger, the later it brakes; z: its speed.
  Vec3 coeffs;

  Vec2 Place() const { return Object().Position().XY(); }
  void SetCurrentHole(Hole* hole);
  // Below 1 it lets its neighbours come nearer than its rim, as if they lay on each other.
  void SetRoom(float share);
  // It has reached its hole, though others may have pushed it to the rim since.
  bool IsInsideHole() const { return hasArrived; }

  void OnFirstFrame() override;
  void OnPhysicsStep() override;

 private:
  bool IsCloseToHole() const;
  void GoToCenter();

  // So that stones which set off together do not arrive as one.
  float bonusSpeed = 0;
  float secondsOnItsWay = 0;
  bool hasArrived = true;
};

// A pit or a store with the stones that belong to it, also those that are still on their way.
class Hole : public Component, public ClickHandler {
 public:
  // ---- Set in the scene ----

  int index = 0;
  std::vector<Ref<Ball>> balls;
  Ref<MancalaController> mancalaController;
  Ref<Collider2D> myCollider2D;
  // The ends of the line on which the stones gather; in a pit both are its middle.
  Vec2 left, right;
  // Stones brake within the first, and meet those of the pit within the second.
  float radius = 1, collisionRadius = 1;
  // So many stones lie side by side in it; more make a heap.
  int capacity = 1;

  Ref<WorldText> countText;
  // Lights up when a stone arrives, and faintly while the pit may be chosen.
  Ref<Sprite> border;
  AnimationCurve enterBallCurve;
  float timeToResetColor = 1;
  Ref<Particles> collectParticle, captureParticle;

  bool isMancala() const { return IsStore(index); }
  Player player() const { return OwnerOf(index); }
  Vec2 Place() const { return Object().Position().XY(); }
  Vec2 GetClosestPoint(Vec2 position) const { return {std::clamp(position.x, left.x, right.x), left.y}; }

  // How strongly it draws its stones in, from 1 to 0. It lets go a while after the last one came, or a crowd would
  // tremble for ever.
  float Pull() const;

  void AddBall(Ball& ball);
  std::vector<Ref<Ball>> ClearBalls();
  void GiveBallsTo(Hole& other);
  void Flash() { currentTime = 0; }
  // Shows and sounds that a stone has arrived.
  void CatchBall();
  // Of a store and of a pit.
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
  // Of the border's flash, from 0 to 1.
  float currentTime = 1;
  float invitation = 0;
};

}  // namespace Mancala
