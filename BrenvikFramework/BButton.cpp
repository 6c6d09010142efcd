/*
 * Turns pointer events into presses, taps, long presses and cancels, and answers them with
 * callbacks, sounds and tweens of the button's elements. PointerDown starts a press and clears the
 * flags of the last one, and OnFrame counts how long it lasts. An exit, a drag inside a scroll
 * view or a long press sets a flag that keeps PointerUp from raising a tap. DoAnimation takes
 * target values and timing from ButtonAnimation. Rest values must be known before an element first
 * moves, so creation, AddElementRuntime and DoAnimation fill in those still missing.
 */
#include "BrenvikFramework/BButton.h"

#include "foundation/ThreadUtil.h"

template <class Value>
const AnimationParameters& ButtonAnimation<Value>::GetParametersInBaseAnimationType(ButtonChange type) const {
  switch (type) {
    case ButtonChange::Release:
      return onRelease;
    case ButtonChange::Cancel:
      return onCancel;
    case ButtonChange::Activate:
      return onActivate;
    case ButtonChange::Deactivate:
      return onDeactivate;
    // Press leaves the switch so that the function also returns something for a value outside the
    // enum.
    case ButtonChange::Press:
      break;
  }
  return onPress;
}

// Release, Cancel and Activate share the value at rest as their target and differ only in timing.
template <class Value>
Value ButtonAnimation<Value>::Target(ButtonChange type) const {
  if (type == ButtonChange::Press) return pressedValue;
  if (type == ButtonChange::Deactivate) return deactivatedValue;
  return initialValue.value_or(Value{});
}

namespace {

// Sets the value at rest, unless it is already known.
template <class Value>
void RestAt(std::optional<BButton::Animation<Value>>& animation, Value value) {
  if (animation && !animation->initialValue) animation->initialValue = value;
}

template <class Value>
void ForgetRest(std::optional<BButton::Animation<Value>>& animation) {
  if (animation) animation->initialValue.reset();
}

}  // namespace

// Fills in only what is still unknown, so it can run again in the middle of an animation without
// taking a moving element's state as its rest.
void BButton::Element::InitializeValues() {
  if (!object) return;
  RestAt(scale, object->LocalScale());
  RestAt(movement, object->LocalPosition());
  RestAt(rotation, object->LocalRotation().Euler());
  // The argument is evaluated before RestAt can check anything, so this test keeps PlaceOf from
  // being called for an element whose size is not animated.
  if (size) RestAt(size, PlaceOf(*object).Size());
  if (Drawable* drawable = Graphic()) RestAt(color, drawable->color);
}

void BButton::SaveInitialValues() {
  // The known values are cleared first because InitializeValues would keep them. If this is called
  // during an animation, the halfway state becomes the rest.
  for (Element& element : elements) {
    ForgetRest(element.scale);
    ForgetRest(element.size);
    ForgetRest(element.movement);
    ForgetRest(element.rotation);
    ForgetRest(element.color);
    element.InitializeValues();
  }
}

void BButton::AddElementRuntime(Element element) {
  element.InitializeValues();
  elements.push_back(std::move(element));
}

void BButton::Play(const SoundParameters& parameters) const {
  if (SOUND) parameters.Play();
}

// ---- Life ----

void BButton::OnCreate() {
  for (Element& element : elements) element.InitializeValues();
}

// Looked up once, so moving the button to another parent later does not update it.
void BButton::OnFirstFrame() { scrollRect = Object().GetInParents<ScrollView>(); }

void BButton::OnFrame() {
  if (!*pressed) return;
  Raise("OnKeep", callback.onKeep);
  timerPressed += Clock::Get().UnscaledDeltaTime();
  // The flags let a long press fire once per press, and not after the finger has left or the press
  // was cancelled.
  bool isLong = timerPressed > longPressThreshold && !hasExit && !hasCanceled && !hasLongPressed;
  // Unless a scene has bound a listener to long presses, a button taps however long it is held.
  if (!isLong || !callback.onLongPress.IsBound()) return;
  hasLongPressed = true;
  Raise("OnLongPress", callback.onLongPress);
  Play(sound.onLongPress);
  DoAnimation(AnimationType::Release);
}

void BButton::OnDisable() {
  if (World::Get().IsQuitting()) return;
  Cancel();
  // Ends the press: a later PointerUp returns early without raising OnRelease, and OnFrame stops
  // raising OnKeep.
  pressed = false;
}

void BButton::Activate(bool instant) {
  // `active` must change before DoAnimation, which turns every type but Press into Deactivate
  // while it is false.
  active = interactable = true;
  if (inactiveButtonState) inactiveButtonState->SetActive(false);
  DoAnimation(AnimationType::Activate, instant);
  Play(sound.onActivate);
  Raise("OnActivate", callback.onActivate);
}

void BButton::Deactivate(bool instant) {
  active = interactable = false;
  if (inactiveButtonState) inactiveButtonState->SetActive(true);
  DoAnimation(AnimationType::Deactivate, instant);
  Play(sound.onDeactivate);
  Raise("OnDeactivate", callback.onDeactivate);
}

// ---- Fingers ----

void BButton::PointerDown() {
  if (!interactable) return;
  // Judged when the finger lands, since the list may have come to rest by the time it lifts.
  ignoringThisTap =
      avoidTapsWhenScrolling && scrollRect && scrollRect->Velocity().Length() > avoidTapsWhenScrollingVelocityThreshold;
  hasLongPressed = hasExit = hasCanceled = false;
  pressed = true;
  timerPressed = 0;
  Press();
}

void BButton::PointerUp() {
  bool ignored = std::exchange(ignoringThisTap, false);
  if (!*pressed) return;
  // A cancel or a long press has already started the way back, so only a plain release is left to
  // animate. An ignored tap does not reach Lock and so starts no lock.
  if (!hasExit && !hasLongPressed && !hasCanceled) {
    // The button springs back even when the press does not count as a tap.
    bool taps = !ignored && Lock(&BButton::hasTapped);
    taps ? RaiseTap() : DoAnimation(AnimationType::Release);
  }
  Raise("OnRelease", callback.onRelease);
  // Cleared after the events, so that listeners of OnTap and OnRelease can still ask HasDragged.
  pressed = hasLongPressed = hasExit = hasDragged = hasCanceled = false;
}

void BButton::PointerExit() {
  if (!*pressed) return;
  hasExit = true;
  Cancel();
}

void BButton::BeginDrag() {
  Raise("OnBeginDrag", callback.onBeginDrag);
  hasDragged = true;
}

void BButton::Drag() {
  // In a scroll view the drag belongs to the list, so it is logged but OnDrag is not raised.
  if (scrollRect) return Log("OnDrag");
  Raise("OnDrag", callback.onDrag);
}

void BButton::EndDrag() {
  if (!scrollRect) Raise("OnEndDrag", callback.onEndDrag);
}

// Passes the same checks as a finger: if the button is not interactable, PointerDown starts no
// press and PointerUp finds none to end.
void BButton::Tap() {
  PointerDown();
  PointerUp();
}

void BButton::OnPointerDown(PointerEvent&) { PointerDown(); }

void BButton::OnPotentialDrag(PointerEvent& event) {
  if (scrollRect) scrollRect->OnPotentialDrag(event);
}

void BButton::OnBeginDrag(PointerEvent& event) {
  BeginDrag();
  if (!scrollRect) return;
  scrollRect->OnBeginDrag(event);
  // The list has the finger from here on. The cancel keeps the coming release from counting as a
  // tap, and the hold from becoming a long press.
  Cancel();
}

void BButton::OnDrag(PointerEvent& event) {
  Drag();
  if (scrollRect) scrollRect->OnDrag(event);
}

void BButton::OnEndDrag(PointerEvent& event) { scrollRect ? scrollRect->OnEndDrag(event) : EndDrag(); }

// ---- Reactions ----

// Returns false while an earlier interaction of the same kind locks the button. Otherwise starts a new lock, if
// `lockButtonAfterInteraction` is set.
bool BButton::Lock(Transient<bool> BButton::*flag) {
  if (!lockButtonAfterInteraction) return true;
  // The first call finds false, sets the flag and passes; a second one before the timer ends finds
  // true and is refused, without extending the lock. Presses and taps use separate flags, so a
  // press does not lock out its own tap.
  if (std::exchange(*(this->*flag), true)) return false;
  // On the app's own timer: the lock must also end when the button is hidden in the meantime.
  ThreadUtil::CallLater(lockButtonDuration, [self = Ref(this), flag] {
    if (self) *((*self).*flag) = false;
  });
  return true;
}

void BButton::Press() {
  // PointerDown has already recorded the press, so a lock skips only the animation, the sound and
  // OnPress.
  if (!Lock(&BButton::hasPressed)) return;
  DoAnimation(AnimationType::Press);
  Play(sound.onPress);
  Raise("OnPress", callback.onPress);
}

void BButton::RaiseTap() {
  Ref self = this;
  Raise("OnTap", callback.onTap);
  if (!self) return;
  Play(sound.onTap);
  DoAnimation(AnimationType::Release);
}

void BButton::Cancel() {
  hasCanceled = true;
  Raise("OnExit", callback.onExit);
  Play(sound.onCancel);
  DoAnimation(AnimationType::Cancel);
}

void BButton::Raise(const char* name, const WrappedEvent<>& event) {
  Log(name);
  event.Invoke();
}

void BButton::Log(const char* name) const {
  if (debug) EngineLog::Info(name);
}

void BButton::DoAnimation(AnimationType type, bool instant) {
  // An inactive button returns to its inactive look, even when its own tap has deactivated it or when it is hidden.
  if (!active && type != AnimationType::Press) type = AnimationType::Deactivate;
  // Elements may have been given to it after it was created.
  for (Element& element : elements) element.InitializeValues();
  bool isOffset = type == AnimationType::Press || type == AnimationType::Deactivate;
  for (const Element& element : elements) {
    if (!element.object) continue;
    SceneObject& object = *element.object;
    // Tweens left from an earlier change would go on writing the same properties against the new
    // ones.
    BrenvikTween::Cancella(&object);

    // Shared by the five properties. An instant change writes the target through `set` and skips
    // the delay; otherwise the tween from `makeTween` gets the timing of this type and runs in
    // real time, so the button also moves while the time scale is 0.
    auto move = [&](const auto& animation, auto target, auto set, auto makeTween) {
      const AnimationParameters& parameters = animation.GetParametersInBaseAnimationType(type);
      if (instant) return set(target);
      makeTween(target, parameters.duration)
          ->SetDelay(parameters.delay)
          ->SetCurvaAnimazione(parameters.curve)
          ->SetIgnoreTimeScale();
    };
    if (const auto& scale = element.scale) {
      move(
          *scale, scale->Target(type), [&](Vec3 to) { object.SetLocalScale(to); },
          [&](Vec3 to, float time) { return BrenvikTween::Scala(object, to, time); });
    }
    if (const auto& size = element.size) {
      // The tween keeps this setter after the call has ended, so it holds its own reference to the
      // place.
      auto set = [place = Ref(PlaceOf(object))](Vec2 to) { place->SetSize(to); };
      move(*size, size->Target(type), set, [&](Vec2 to, float time) {
        return BrenvikTween::Valore(object, PlaceOf(object).Size(), to, time)
            ->SetOnUpdate(std::function<void(Vec2)>(set));
      });
    }
    if (const auto& movement = element.movement) {
      Vec3 rest = movement->initialValue.value_or(Vec3{});
      // Only the pressed and deactivated targets are offsets. With a rest x of 10 and a pressed x
      // of 5, a press goes to 15. On release Target already gives the rest, and adding it again
      // would give 20.
      move(
          *movement, isOffset ? rest + movement->Target(type) : rest, [&](Vec3 to) { object.SetLocalPosition(to); },
          [&](Vec3 to, float time) { return BrenvikTween::Muovi(object, to, time)->SetLocalCoordinate(); });
    }
    if (const auto& rotation = element.rotation) {
      move(
          *rotation, rotation->Target(type), [&](Vec3 to) { object.SetLocalRotation(Quaternion::FromEuler(to)); },
          [&](Vec3 to, float time) { return BrenvikTween::Ruota(object, to, time); });
    }
    Drawable* drawable = element.Graphic();
    if (const auto& color = element.color; color && drawable) {
      move(
          *color, color->Target(type), [&](Color to) { drawable->color = to; },
          [&](Color to, float time) {
            return BrenvikTween::ColoreElementi(object, {ElementoGrafico(*drawable)}, to, time);
          });
    }
  }
}
