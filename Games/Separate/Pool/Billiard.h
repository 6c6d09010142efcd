#pragma once

#include "Games/Separate/Pool/PoolRules.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"
#include "engine/physics/Physics2D.h"
#include "engine/sound/AudioClip.h"

// The objects on the table: the balls, the pockets and the cue.
namespace EightBall {

class ControllerPool;

// A ball.
class Billiard : public Component, public ContactListener2D {
 public:
  // ---- Set in the scene ----

  Ref<ControllerPool> controllerPool;
  BilliardType type = BilliardType::RED;
  // The colour of the effect when it is pocketed.
  Color color;
  Ref<Body2D> rigidbody;
  Ref<Collider2D> collider;
  // Only the face is rotated, by a random angle at the start of a match.
  Ref<SceneObject> face, shadow, highlight;
  Clip billiardSound, cushionSound;

  bool isScored = false;

  Vec2 position() const { return Object().Position().XY(); }
  float Speed() const { return rigidbody->velocity.Length(); }
  void FallInto(Vec2 pocket);
  void ReturnTo(Vec2 place);
  // These show and hide its shadow and highlight.
  void EnableEffects();
  void DisableEffects();

  void OnCreate() override { fullScale = Object().LocalScale().x; }
  void OnCollisionEnter(const Contact2D& contact) override;

 private:
  float fullScale = 1;
};

// The cue ball.
class BilliardWhite : public Billiard {
 public:
  // A ring around it which shows that it can be shot.
  Ref<SceneObject> _inputFeedback;
  // Its drag while it is fast.
  float rollingDrag = 0.5f;

  // The ring only pulses a few times, so that the screen then comes to rest.
  void AnimateInputFeedback(int pulses = 3);
  void HideInputFeedback();

  void OnPhysicsStep() override;
  void OnCollisionEnter(const Contact2D& contact) override;
};

// Turns the number on the black ball while the ball is rolling.
class PallaOtto : public Component {
 public:
  Ref<Body2D> myRigidbody;
  Ref<SceneObject> scritta;

  void OnFrame() override;
};

// Takes the balls that roll into it. It checks this in every physics step, so that a ball which has stopped on its edge
// can still fall in when it is hit again.
class BilliardPocket : public Component {
 public:
  Ref<ControllerPool> controllerPool;
  Ref<Collider2D> mouth;
  Ref<Particles> pocketGoalParticle, pocketRingParticle;

  void OnPhysicsStep() override;
};

// Shows a shot before it is made: the cue, drawn back behind the white ball, and a dotted line in front of the ball.
class Cue : public Component {
 public:
  // The picture of the cue, whose tip is at the position of its object.
  Ref<Sprite> inputLine;
  std::vector<Ref<Sprite>> trajectoryLine;

  // `drag` is the direction of the shot, and its length is the strength.
  void Aim(Vec2 ball, Vec2 drag);
  // Moves the end of the dotted line smoothly towards this point.
  void ShowTrajectory(Vec2 to);
  void Strike();
  void Hide();

 private:
  void ShowDots();

  Vec2 from, trajectoryEnd;
  bool isAiming = false;
};

}  // namespace EightBall
