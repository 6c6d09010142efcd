/*
 * Moves a panel between its state at rest and the states set by an entry and an exit animation.
 * Initialize captures the rest once, and both directions call it first. Appear jumps to the entry
 * values and tweens to the rest, while Disappear tweens towards the exit values. Each cancels
 * running tweens and schedules a delayed call, as long as its slowest part, that clears the
 * direction flag, raises the finished event and runs the callback. The flags make a repeated
 * request in the same direction return early.
 */
#include "BrenvikFramework/BTransition.h"

#include "BrenvikFramework/helpers/SceneHelpers.h"
#include "foundation/ThreadUtil.h"

using namespace BrenvikFramework;

// The parts run side by side, so the longest counts and not the sum: a scale of 0.2 and a fade of
// 0.2 after a delay of 0.3 give 0.5. With no parts it is 0, and the sound is not counted.
float FullAnimation::TotalAnimationTime() const {
  float longest = 0;
  auto include = [&](const auto& part) {
    if (part) longest = std::max(longest, part->parameters.OverallDuration());
  };
  include(scale);
  include(movement);
  include(rotation);
  include(opacity);
  return longest;
}

void BTransition::OnCreate() {
  BrenvikTween::Crea();
  // An interface element may still be moved into place until its first frame.
  if (!Object().Get<RectPlace>()) Initialize();
}

void BTransition::OnEnable() {
  if (onEnable) Appear();
}

void BTransition::OnFirstFrame() {
  Initialize();
  // With both flags set, OnEnable has already asked for the entry.
  if (onStart && !onEnable) Appear();
}

void BTransition::OnDisable() {
  if (World::Get().IsQuitting()) return;
  *isAppearing = *isDisappearing = false;
  // This also drops the delayed call that would have cleared the two flags. Left set, they would
  // make the next Appear or Disappear return at once.
  CancelAnimation();
}

void BTransition::Initialize() {
  if (*rest) return;
  GetReference();
  GetInitialValues();
}

void BTransition::GetReference() { graphic = ElementoGrafico(Object(), true); }

void BTransition::GetInitialValues() {
  // The alpha at rest is read through the colour name of the entry fade, or else of the exit fade.
  const auto& fade = entryAnimation.opacity ? entryAnimation.opacity : exitAnimation.opacity;
  *rest = Rest{Object().LocalScale(), Object().Position(), PostoLocale(Object()), Object().LocalRotation(),
               GetOpacity(fade.value_or(OpacityAnimation()))};
}

bool BTransition::CancelAnimation() {
  bool wasTweening = BrenvikTween::IsTweening(&Object());
  BrenvikTween::Cancella(&Object());
  return wasTweening;
}

void BTransition::Shape(const TweenPtr& tween, const AnimationParameters& parameters) const {
  tween->SetDelay(parameters.delay)->SetCurvaAnimazione(parameters.curve)->SetIgnoreTimeScale(timeIndependent);
}

void BTransition::FadeTo(float from, float to, const OpacityAnimation& animation) {
  // The tween calls this after FadeTo has returned, so it keeps copies of the graphic and the
  // colour name.
  auto fade = [g = graphic, name = animation.colorPropertyName](float alpha) { g.SetAlpha(alpha, true, name); };
  Shape(BrenvikTween::Valore(Object(), from, to, animation.parameters.duration)->SetOnUpdate(std::move(fade)),
        animation.parameters);
}

void BTransition::MoveToRest(bool local) {
  local ? SetPostoLocale(Object(), (*rest)->localPosition) : Object().SetPosition((*rest)->position);
}

// Where a movement comes from or goes to, in the coordinates that it uses.
Vec3 BTransition::Away(const MovementAnimation& movement) const {
  if (movement.position) {
    Vec3 place = movement.position->Position();
    SceneObject* parent = Object().Parent();
    // Without a parent, local and world coordinates are the same, so nothing is converted.
    return movement.localCoordinates && parent ? parent->ToLocal(place) : place;
  }
  // Counts from where the object stands now. With an offset of 300, a panel resting at 0 gives
  // 300, but one caught at 120 gives 420, so a static panel is put back at rest before this is
  // called.
  return (movement.localCoordinates ? Object().LocalPosition() : Object().Position()) + movement.vector;
}

void BTransition::Appear(Action callback) {
  Initialize();
  *isDisappearing = false;
  if (std::exchange(*isAppearing, true)) return;
  // Activation can run OnEnable, which calls Appear again if `onEnable` is set; the flag set above
  // makes that inner call return.
  Object().SetActive(true);
  // If nothing was cancelled, the panel was not on its way anywhere and its present place can
  // serve as the new rest. After a tween cut short, the old one is kept.
  if (!CancelAnimation() && !isStatic) (*rest)->position = Object().Position();

  const FullAnimation& entry = entryAnimation;
  const Rest& atRest = **rest;
  entry.animationStartedEvent.Invoke();
  BrenvikTween::DelayedCall(
      Object(),
      [self = Ref(this), callback = std::move(callback)] {
        if (!self) return;
        *self->isAppearing = false;
        // The flag is cleared before this, so a listener or the callback can start a new entry.
        self->entryAnimation.animationFinishedEvent.Invoke();
        if (callback) callback();
      },
      entry.TotalAnimationTime());

  if (entry.scale) {
    Object().SetLocalScale(entry.scale->scale);
    Shape(BrenvikTween::Scala(Object(), atRest.scale, entry.scale->parameters.duration), entry.scale->parameters);
  } else if (exitAnimation.scale) {
    // The entry does not scale, so it must undo what an earlier exit may have left. Rotation and
    // opacity do the same below.
    Object().SetLocalScale(atRest.scale);
  }
  if (entry.rotation) {
    Object().SetLocalRotation(Quaternion::FromEuler(entry.rotation->degrees));
    Shape(BrenvikTween::Ruota(Object(), atRest.rotation, entry.rotation->parameters.duration)->SetLocalCoordinate(),
          entry.rotation->parameters);
  } else if (exitAnimation.rotation) {
    Object().SetLocalRotation(atRest.rotation);
  }
  if (const auto& movement = entry.movement) {
    bool local = movement->localCoordinates;
    if (isStatic) MoveToRest(local);
    // Read before MoveToRest, because the offset of a panel that is not static counts from its
    // present place.
    Vec3 start = Away(*movement);
    // The position at rest of an interface element changes with the size of the window.
    MoveToRest(local);
    Vec3 end = local ? Object().LocalPosition() : atRest.position;
    local ? Object().SetLocalPosition(start) : Object().SetPosition(start);
    Shape(BrenvikTween::Muovi(Object(), end, movement->parameters.duration)->SetLocalCoordinate(local),
          movement->parameters);
  }
  if (entry.opacity) {
    SetOpacity(entry.opacity->opacity, *entry.opacity);
    FadeTo(entry.opacity->opacity, atRest.opacity, *entry.opacity);
  } else if (exitAnimation.opacity) {
    SetOpacity(atRest.opacity, *exitAnimation.opacity);
  }
  if (entry.sound.delay <= 0) return entry.sound.Play();
  ThreadUtil::CallLater(*this, entry.sound.delay, [sound = entry.sound] { sound.Play(); });
}

void BTransition::Disappear(bool deactivate, Action callback) {
  Initialize();
  if (!Object().IsActive()) return;
  *isAppearing = false;
  if (std::exchange(*isDisappearing, true)) return;
  // An entry still in progress loses its delayed call here, so its finished event is not raised.
  CancelAnimation();

  const FullAnimation& exit = exitAnimation;
  exit.animationStartedEvent.Invoke();
  BrenvikTween::DelayedCall(
      Object(),
      [self = Ref(this), deactivate, callback = std::move(callback)] {
        if (!self) return;
        *self->isDisappearing = false;
        self->exitAnimation.animationFinishedEvent.Invoke();
        if (callback) callback();
        // `self` is tested again because the event or the callback may have destroyed the
        // transition.
        if (self && deactivate && !*self->isAppearing) self->Object().SetActive(false);
      },
      exit.TotalAnimationTime());

  if (exit.scale) {
    Shape(BrenvikTween::Scala(Object(), exit.scale->scale, exit.scale->parameters.duration), exit.scale->parameters);
  }
  if (exit.rotation) {
    Shape(BrenvikTween::Ruota(Object(), exit.rotation->degrees, exit.rotation->parameters.duration),
          exit.rotation->parameters);
  }
  if (const auto& movement = exit.movement) {
    // Returns to the rest in the coordinates that the entry movement used, or in those of the exit
    // if there was none.
    if (isStatic) MoveToRest((entryAnimation.movement ? entryAnimation.movement : movement)->localCoordinates);
    Shape(BrenvikTween::Muovi(Object(), Away(*movement), movement->parameters.duration)
              ->SetLocalCoordinate(movement->localCoordinates),
          movement->parameters);
  }
  // Starts from the present alpha, so a panel that turns back at 0.4 fades on from 0.4 without a
  // jump.
  if (exit.opacity) FadeTo(GetOpacity(*exit.opacity), exit.opacity->opacity, *exit.opacity);
  exit.sound.Play();
}

void TransitionExtensionMethod::Appear(SceneObject& object, BTransition::Action callback) {
  if (auto* transition = object.Get<BTransition>()) return transition->Appear(std::move(callback));
  object.SetActive(true);
  if (callback) callback();
}

void TransitionExtensionMethod::Disappear(SceneObject& object, BTransition::Action callback) {
  Disappear(object, true, std::move(callback));
}

// `deactivate` matters only to a transition; an object without one is switched off either way.
void TransitionExtensionMethod::Disappear(SceneObject& object, bool deactivate, BTransition::Action callback) {
  if (auto* transition = object.Get<BTransition>()) return transition->Disappear(deactivate, std::move(callback));
  object.SetActive(false);
  if (callback) callback();
}
