#pragma once

#include "Games/Separate/Pool/PoolRules.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"
#include "engine/physics/Physics2D.h"
#include "engine/sound/AudioClip.h"

// What lies on the table: the balls, the pockets and the cue.
namespace EightBall {

class ControllerPool;

// A ball.
class Billiard : public Component, public ContactListener2D {
 public:
  // ---- Set in the scene ----

  Ref<ControllerPool> controllerPool;
  BilliardType type = BilliardType::RED;
  // Of what flies when it is pocketed.
  Color color;
  Ref<Body2D> rigidbody;
  Ref<Collider2D> collider;
  // The face turns; shadow and highlight stay upright.
  Ref<SceneObject> face, shadow, highlight;
  Clip billiardSound, cushionSound;

  bool isScored = false;

  Vec2 position() const { return Object().Position().XY(); }
  float Speed() const { return rigidbody->velocity.Length(); }
  void FallInto(Vec2 pocket);
  void ReturnTo(Vec2 place);
  // Its shadow and highlight.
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
  // A ring around it that asks for a shot.
  Ref<SceneObject> _inputFeedback;
  // While it is fast.
  float rollingDrag = 0.5f;

  // A few times; then the screen comes to rest.
  void AnimateInputFeedback(int pulses = 3);
  void HideInputFeedback();

  void OnPhysicsStep() override;
  void OnCollisionEnter(const Contact2D& contact) override;
};

// Turns the figure on the black ball while that rolls.
class PallaOtto : public Component {
 public:
  Ref<Body2D> myRigidbody;
  Ref<SceneObject> scritta;

  void OnFrame() override;
};

// Takes the balls that roll into it. It keeps asking, so that one which came to rest on its edge can still fall.
class BilliardPocket : public Component {
 public:
  Ref<ControllerPool> controllerPool;
  Ref<Collider2D> mouth;
  Ref<Particles> pocketGoalParticle, pocketRingParticle;

  void OnPhysicsStep() override;
};

// Shows a shot before it is made: the cue, drawn back behind the white ball, and a dotted line before it.
class Cue : public Component {
 public:
  // Its tip lies on its object.
  Ref<Sprite> inputLine;
  std::vector<Ref<Sprite>> trajectoryLine;

  // `drag` is where the ball is to go, and how hard.
  void Aim(Vec2 ball, Vec2 drag);
  // The line's end follows softly.
  void ShowTrajectory(Vec2 to);
  void Strike();
  void Hide();

 private:
  void ShowDots();

  Vec2 from, trajectoryEnd;
  bool isAiming = false;
};

}  // namespace EightBall
