/*
 * Moves and sounds the balls, catches them in the pockets and draws the cue. Physics drives the
 * balls until a pocket's mouth overlaps one and reports it to controllerPool; FallInto then takes
 * the ball out of the physics and leaves the rest to tweens, and ReturnTo reverses this. The cue
 * works apart from that: Aim starts it, ShowTrajectory extends its dots, and Strike or Hide ends
 * it. Code that sets a scale or position by hand cancels the running tweens first, or they would
 * overwrite it.
 */
#include "Games/Separate/Pool/Billiard.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "Games/Separate/Pool/ControllerPool.h"
#include "toolkit/look/Motion.h"

namespace EightBall {
namespace {

// The white ball has more drag when it is slow.
constexpr float SLOW_SPEED = 3, SLOW_DRAG = 2;
// The force below which a hit is silent, and the force from which it has full volume.
constexpr float QUIETEST_HIT = 0.8f, LOUDEST_HIT = 30;
constexpr float DROP_SECONDS = 0.35f, SHRINK_SECONDS = 1, APPEAR_SECONDS = 0.3f;

constexpr float MARKER_SMALL = 0.15f, MARKER_LARGE = 0.3f;

// The distance from the centre of the ball to the tip of the cue: the minimum, and the increase for each unit of the
// drag.
constexpr float CUE_GAP = 0.8f, CUE_GAP_PER_DRAG = 0.3f;
constexpr float FIRST_DOT = 0.9f, BETWEEN_DOTS = 0.5f;

}  // namespace

// ---- Balls ----

void Billiard::OnCollisionEnter(const Contact2D& contact) {
  const auto* other = contact.other.Object().Get<Billiard>();
  // Both balls report the collision, but it must only be heard once.
  if (other && other->Object().SiblingIndex() < Object().SiblingIndex()) return;
  // Only the speed along the normal counts, so a ball that grazes another is quieter than one that
  // hits it head-on.
  float force = std::abs(contact.relativeVelocity.Dot(contact.normal));
  if (force < QUIETEST_HIT) return;
  // The root lifts soft hits: a force of 7.5 is a quarter of the loudest but gives half the
  // volume. Anything from 30 up gives 1.
  float volume = std::sqrt(std::min(force / LOUDEST_HIT, 1.f));
  controllerPool->HearHit(other ? billiardSound : cushionSound, volume);
}

void Billiard::FallInto(Vec2 pocket) {
  isScored = true;
  // Without forces, speed and collider the ball can't push others or be pushed while the tweens
  // pull it into the pocket.
  rigidbody->kind = BodyKind::Kinematic;
  rigidbody->velocity = {};
  collider->SetEnabled(false);
  DisableEffects();
  BrenvikTween::Scala(Object(), 0.f, SHRINK_SECONDS);
  BrenvikTween::Muovi(Object(), pocket, DROP_SECONDS)->SetCurvaAnimazione(Look::Out());
}

void Billiard::ReturnTo(Vec2 place) {
  isScored = false;
  // The ball may still be sinking and shrinking. This stops only its own tweens; EnableEffects
  // does the same for shadow and highlight.
  BrenvikTween::Cancella(&Object());
  Object().SetLocalScale(fullScale);
  EnableEffects();
  for (const Ref<SceneObject>& part : {face, shadow, highlight}) {
    part->SetLocalScale(0);
    BrenvikTween::Scala(*part, 1.f, APPEAR_SECONDS)->SetCurvaAnimazione(Look::Back());
  }
  // The ball is moved before it takes part in the physics again, so it can't collide with anything
  // at the pocket.
  Object().SetPosition(place);
  rigidbody->kind = BodyKind::Dynamic;
  collider->SetEnabled(true);
}

void Billiard::EnableEffects() {
  for (const Ref<SceneObject>& effect : {shadow, highlight}) {
    BrenvikTween::Cancella(effect.Get());
    effect->SetLocalScale(1);
  }
}

void Billiard::DisableEffects() {
  for (const Ref<SceneObject>& effect : {shadow, highlight}) BrenvikTween::Scala(*effect, 0.f, DROP_SECONDS);
}

void BilliardWhite::OnPhysicsStep() { rigidbody->linearDrag = Speed() < SLOW_SPEED ? SLOW_DRAG : rollingDrag; }

void BilliardWhite::OnCollisionEnter(const Contact2D& contact) {
  Billiard::OnCollisionEnter(contact);
  // Called for each contact with a ball, not just the first of a shot; cushions are left out.
  if (const auto* other = contact.other.Object().Get<Billiard>()) controllerPool->OnFirstBilliardHit(*other);
}

// Each pulse grows for a second and shrinks for a second, then starts the next with one fewer:
// three pulses take six seconds. Any count below two gives one pulse.
void BilliardWhite::AnimateInputFeedback(int pulses) {
  BrenvikTween::Cancella(_inputFeedback.Get());
  BrenvikTween::Scala(*_inputFeedback, MARKER_LARGE, 1)->SetCurvaAnimazione(Look::InOut());
  BrenvikTween::Scala(*_inputFeedback, MARKER_SMALL, 1)
      ->SetFrom(Vec3{MARKER_LARGE, MARKER_LARGE, MARKER_LARGE})
      ->SetDelay(1)
      ->SetCurvaAnimazione(Look::InOut())
      ->SetOnComplete([self = Ref(this), pulses] {
        if (pulses > 1) self->AnimateInputFeedback(pulses - 1);
      });
}

void BilliardWhite::HideInputFeedback() {
  BrenvikTween::Cancella(_inputFeedback.Get());
  BrenvikTween::Scala(*_inputFeedback, 0.f, 0.1f);
}

void PallaOtto::OnFrame() {
  constexpr float FRAMES_PER_SECOND = 60;
  // Turns the writing by the speed in degrees for each sixtieth of a second, whatever the frame
  // rate: at speed 2, a frame of 1/30 s turns it by 4 degrees.
  float degrees = myRigidbody->velocity.Length() * FRAMES_PER_SECOND * Clock::Get().DeltaTime();
  if (degrees > 0) scritta->SetLocalAngle(scritta->LocalRotation().Euler().z + degrees);
}

// ---- Pockets ----

void BilliardPocket::OnPhysicsStep() {
  for (const Ref<Billiard>& ball : controllerPool->billiards) {
    if (ball->Speed() <= controllerPool->velocitaMassimaPerEntrareInBuca) continue;
    // FallInto sets isScored, which keeps a ball that is still shrinking in the mouth from being
    // counted again at the next step.
    if (ball->isScored || !mouth->Overlaps(*ball->collider)) continue;
    controllerPool->BilliardInPocket(*ball, Object().Position().XY());
    pocketGoalParticle->color = pocketRingParticle->color = ball->color;
    pocketGoalParticle->Play();
  }
}

// ---- The cue ----

void Cue::Aim(Vec2 ball, Vec2 drag) {
  SceneObject& stick = inputLine->Object();
  from = ball;
  // Aim can be called over and over during a drag. Only the first call fades the cue in and pulls
  // the trajectory back to the ball, so that the dots grow out from there.
  if (!std::exchange(isAiming, true)) {
    trajectoryEnd = ball;
    BrenvikTween::Cancella(&stick);
    BrenvikTween::Alpha(*inputLine, 1, 0.12f);
  }
  // The stick lies on the side of the ball away from the shot and moves back with the drag: for a
  // drag of length 2 the gap is 0.8 + 2 * 0.3 = 1.4.
  stick.SetPosition(ball - drag.Normalized() * CUE_GAP - drag * CUE_GAP_PER_DRAG);
  stick.SetLocalAngle(drag.Angle() - 90);
}

void Cue::ShowTrajectory(Vec2 to) {
  // Covers half the remaining way in a frame of 1/60 s. The cap keeps frames longer than 1/30 s
  // from overshooting the target.
  trajectoryEnd = Lerp(trajectoryEnd, to, std::min(Clock::Get().DeltaTime() * 30, 1.f));
  ShowDots();
}

void Cue::ShowDots() {
  Vec2 way = trajectoryEnd - from;
  float distance = FIRST_DOT;
  for (const Ref<Sprite>& dot : trajectoryLine) {
    // A way of length 2 shows the dots at 0.9, 1.4 and 1.9. A way of length 0 shows none, which
    // Hide uses to clear the line.
    dot->Object().SetActive(distance < way.Length());
    dot->Object().SetPosition(from + way.Normalized() * distance);
    distance += BETWEEN_DOTS;
  }
}

void Cue::Strike() {
  // Must come before the movement, because Hide cancels the tweens of the stick.
  Hide();
  BrenvikTween::Muovi(inputLine->Object(), from, 0.08f)->SetCurvaAnimazione(Look::Out());
}

void Cue::Hide() {
  if (!std::exchange(isAiming, false)) return;
  trajectoryEnd = from;
  ShowDots();
  BrenvikTween::Cancella(&inputLine->Object());
  BrenvikTween::Alpha(*inputLine, 0, 0.35f)->SetCurvaAnimazione(Look::In());
}

}  // namespace EightBall
