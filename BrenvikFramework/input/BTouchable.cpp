/*
 * Creates, updates and ends the touches of an object, and derives a gesture from two of them.
 * OnFrame passes fingers and mouse buttons to Read, which creates or ends touches by their phase.
 * UpdateTouches then advances the touches, the gesture and the waiting taps, either in the same
 * frame or in the physics step. Handlers run in the middle of this work and may end touches or the
 * gesture, so shared pointers or copied lists keep these alive meanwhile. An exception from a
 * handler is logged and goes no further.
 */
#include "BrenvikFramework/input/BTouchable.h"

#include <fmt/format.h>

#include "engine/input/Input.h"

// ---- Fingers ----

int BTouchable::NumTouches() const {
  return int(std::ranges::count_if(*touches, [](const auto& touch) { return touch->isOnGameObject; }));
}

BTouch* BTouchable::FindTouchWithFingerId(int fingerId) const {
  auto found = std::ranges::find(*touches, fingerId, [](const auto& touch) { return touch->fingerId; });
  return found == touches->end() ? nullptr : found->get();
}

BTouch* BTouchable::CreateTouch(int fingerId, BTouch::TouchType type, Vec2 posizioneVirtualeIniziale) {
  // An older touch with this id is released first, with its events. Their handlers may disable the
  // object or change the list, so the checks below must come afterwards.
  DestroyTouch(FindTouchWithFingerId(fingerId));
  if (!IsActiveAndEnabled()) return nullptr;
  // The first limit counts the whole list, the second only the touches that are on the object now.
  if (int(touches->size()) >= maximumTouchesAllowed || NumTouches() >= maximumTouchesAllowedOnThisTouchable) {
    return nullptr;
  }
  auto touch = std::make_shared<BTouch>(*this, fingerId, type);
  // Begin reads the position, so it must be set before. The touch also joins the list first, so
  // that a handler called from Begin can find or end it.
  touch->SetPosizioneVirtuale(posizioneVirtualeIniziale);
  touches->push_back(touch);
  touch->Begin();
  // Only the step from one touch to two starts a gesture; a third touch does not.
  if (!touch->isDestroyed && touches->size() == 2) CreateGesture(*touches->front(), *touches->back());
  return touch->isDestroyed ? nullptr : touch.get();
}

BTouch* BTouchable::CreateVirtualTouch(Vec3 posizioneVirtualeIniziale, bool usaPosizioneWorld) {
  Camera* camera = GetCamera();
  bool isInWorld = usaPosizioneWorld && camera;
  Vec3 pixel = isInWorld ? camera->WorldToPixel(posizioneVirtualeIniziale) : posizioneVirtualeIniziale;
  return CreateTouch(FindFingerIdForVirtualTouch(), BTouch::TouchType::Virtuale, pixel.XY());
}

int BTouchable::FindFingerIdForVirtualTouch() const {
  // With -11 and -12 in use, the result is -13. The search stops at -1000, whether or not that id
  // is in use.
  int id = -11;
  while (id > -1000 && FindTouchWithFingerId(id)) --id;
  return id;
}

void BTouchable::DestroyTouch(BTouch* touch) {
  // The flag is set before any event, so a handler that ends the same touch again returns here
  // instead of raising the events twice.
  if (!touch || std::exchange(touch->isDestroyed, true)) return;
  touch->endTouchTime = Clock::Get().RealTime();
  // The touch is still in the list during its last events, and `endTouchTime` is already set for
  // their handlers.
  touch->Release();
  Remove(*touch);
}

void BTouchable::CancelTouch(BTouch* touch) {
  if (!touch || std::exchange(touch->isDestroyed, true)) return;
  touch->endTouchTime = Clock::Get().RealTime();
  Raise("onCancel", touchEvents.onCancel, *touch);
  Remove(*touch);
}

void BTouchable::DestroyAllTouches() {
  // Each call removes an entry from the real list, so the loop walks a copy, newest touch first. A
  // touch that a handler has already ended is passed over by its flag.
  auto now = *touches;
  for (auto touch = now.rbegin(); touch != now.rend(); ++touch) DestroyTouch(touch->get());
}

void BTouchable::CancelAllTouches() {
  auto now = *touches;
  for (auto touch = now.rbegin(); touch != now.rend(); ++touch) CancelTouch(touch->get());
}

void BTouchable::Remove(BTouch& touch) {
  // Keeps the touch alive, as a listener to the gesture's end may ask for both fingers.
  auto untilItsEnd = *touches;
  std::erase_if(*touches, [&](const auto& t) { return t.get() == &touch; });
  if (touches->size() < 2) DestroyGesture();
}

// The result points into the list, so it must not be used after a tap is added or removed.
const TapInstance* BTouchable::FindTapNear(Vec2 positionScreen) const {
  auto near = std::ranges::find_if(*tapInstances, [&](const TapInstance& tap) {
    return (tap.positionScreen - positionScreen).Length() < doubleTapDistanceThreshold;
  });
  return near == tapInstances->end() ? nullptr : &*near;
}

void BTouchable::DestroyTapInstance(const TapInstance* tap) {
  // Compares addresses, not positions, so only the given tap goes, and null removes nothing.
  std::erase_if(*tapInstances, [&](const TapInstance& each) { return &each == tap; });
}

bool BTouchable::CheckMouseInput() { return Input::Get().HasMouse(); }

// ---- Every step ----

void BTouchable::OnFrame() {
  if (!allowOnlyVirtualTouches) {
    auto fingers = Input::Get().Touches();
    for (const Touch& touch : fingers) Read(touch);
    bool isTouched = std::ranges::any_of(fingers, [](const Touch& touch) { return touch.source != Input::MOUSE; });
    for (const Touch& button : Input::Get().SideButtons()) {
      // Without `allMouseButtons`, the right button acts as a finger that has already been held for long. It triggers
      // long presses at once, and only objects that listen to those notice it.
      bool isHeld = !allMouseButtons && button.source == Input::RIGHT_BUTTON && touchEvents.onLongPress.IsBound();
      // While anything other than the mouse touches, the side buttons are not read.
      if (isTouched || !(allMouseButtons || isHeld)) continue;
      Read(button);
      BTouch* touch = FindTouchWithFingerId(BTouch::IdOf(button));
      // The next Update then finds the threshold reached: with a threshold of 0.5, a touch of age
      // 0 becomes 0.5 seconds old. The maximum keeps a greater age as it is.
      if (isHeld && touch) touch->touchTime = std::max(touch->touchTime, longPressTimeThreshold);
    }
  }
  // Input is read once per frame in both modes; `runOnFixedUpdate` moves only the updating to the
  // physics step.
  if (!runOnFixedUpdate) UpdateTouches(Clock::Get().UnscaledDeltaTime());
}

void BTouchable::Read(const Touch& touch) {
  int id = BTouch::IdOf(touch);
  // Other phases need nothing here, since Update fetches the position itself.
  if (touch.phase == TouchPhase::Began) {
    CreateTouch(id, id < 0 ? BTouch::TouchType::Mouse : BTouch::TouchType::Touch);
  } else if (touch.phase == TouchPhase::Ended) {
    DestroyTouch(FindTouchWithFingerId(id));
  } else if (touch.phase == TouchPhase::Cancelled) {
    CancelTouch(FindTouchWithFingerId(id));
  }
}

void BTouchable::OnPhysicsStep() {
  if (runOnFixedUpdate) UpdateTouches(PHYSICS_STEP);
}

void BTouchable::UpdateTouches(float seconds) {
  if (touches->empty() && tapInstances->empty()) return;
  // A handler may end touches; then the next one has moved to this index.
  for (std::size_t i = 0; i < touches->size();) {
    // This copy keeps the touch alive when its own handler ends it, so that `isDestroyed` can
    // still be read below.
    std::shared_ptr<BTouch> touch = (*touches)[i];
    touch->Update(seconds);
    if (!touch->isDestroyed) ++i;
  }
  // Comes after the loop, so that both fingers have already moved in this step.
  if (*activeGesture) UpdateGesture(seconds);
  for (TapInstance& tap : *tapInstances) tap.tempoVita += seconds;
  std::erase_if(*tapInstances, [&](const TapInstance& tap) { return tap.tempoVita > doubleTapTimeThreshold; });
}

void BTouchable::OnDisable() {
  if (World::Get().IsQuitting()) {
    // No events now, but the touches must end, as a Ref to one could otherwise outlive the object that it touches.
    activeGesture->reset();
    return touches->clear();
  }
  CancelAllTouches();
  CancelGesture();
  // Otherwise a tap from before could form a double tap with one made after the object is enabled
  // again.
  tapInstances->clear();
}

// ---- Gestures ----

bool BTouchable::GestureEvents::AnyIsBound() const {
  auto events = {&onGestureBegin, &onGestureKeep, &onPinchBegin,    &onPinchChanged, &onPanBegin,
                 &onPanChanged,   &onRotateBegin, &onRotateChanged, &onGestureEnd,   &onGestureCancel};
  // BTouch::Begin holds the finger only if this is true, so a new gesture event must join the list
  // above.
  return std::ranges::any_of(events, &GestureEvent::IsBound);
}

void BTouchable::CreateGesture(BTouch& first, BTouch& second) {
  auto gesture = std::make_shared<Gesture>(first, second);
  *activeGesture = gesture;
  DebugPrint("Gesture creata!");
  Raise("OnGestureBegin", gestureEvents.onGestureBegin, gesture);
}

void BTouchable::UpdateGesture(float seconds) {
  // Keeps the gesture alive when a handler ends it and so empties `activeGesture`.
  std::shared_ptr<Gesture> gesture = *activeGesture;
  Gesture& g = *gesture;
  g.previous = std::exchange(g.now, g.FindPose());
  g.tempoGesture += seconds;
  Raise("OnGestureKeep", gestureEvents.onGestureKeep, gesture);

  struct Change {
    const char* name;
    const Event<Gesture&>& event;
  };
  // Raises the begin event once, and the change event from the next step on, whenever `goesOn` is
  // true. `hasBegun` stays set even if the fingers return below the threshold.
  auto follow = [&](bool& hasBegun, bool otherHasBegun, bool begins, bool goesOn, Change onBegin, Change onChanged) {
    if (allowOnlyOneGestureAtATime && otherHasBegun) return;
    if (hasBegun) {
      if (goesOn) Raise(onChanged.name, onChanged.event, gesture);
    } else if (begins) {
      hasBegun = true;
      Raise(onBegin.name, onBegin.event, gesture);
    }
  };
  // The shorter way round, so never more than half a turn.
  auto turnSince = [&](const Gesture::Pose& pose) { return std::remainder(g.now.rotazione - pose.rotazione, 360.f); };
  float spread = std::abs(g.now.distanzaTocchiScreen - g.initial.distanzaTocchiScreen);
  float way = (g.now.posizioneMediaScreen - g.initial.posizioneMediaScreen).Length();
  bool isSpreading = g.now.distanzaTocchiScreen != g.previous.distanzaTocchiScreen;
  bool isMoving = g.DeltaPositionScreen().LengthSquared() >= 1e-10f;
  // Two fingers that move together keep their distance; if it changes too much, the movement does
  // not start a pan.
  bool isPan = way >= panDistanceThreshold && spread < touchesDistanceThresholdForPan;
  // From 350 to 10 degrees the difference of -340 becomes a turn of 20.
  bool isRotation = std::abs(turnSince(g.initial)) > rotationThreshold;

  const GestureEvents& events = gestureEvents;
  // The order of these calls matters: each reads the flags that the earlier ones may just have
  // set. If only one gesture is allowed and several qualify in the same step, pinch comes before
  // pan, and pan before rotation.
  follow(g.hasPinched, g.hasPanned || g.hasRotated, spread >= pinchDistanceThreshold, isSpreading,
         {"OnPinchBegin", events.onPinchBegin}, {"OnPinchChanged", events.onPinchChanged});
  follow(g.hasPanned, g.hasPinched || g.hasRotated, isPan, isMoving, {"OnPanBegin", events.onPanBegin},
         {"OnPanChanged", events.onPanChanged});
  follow(g.hasRotated, g.hasPinched || g.hasPanned, isRotation, turnSince(g.previous) != 0,
         {"OnRotateBegin", events.onRotateBegin}, {"OnRotateChanged", events.onRotateChanged});
}

void BTouchable::EndGesture(const Event<Gesture&>& event, const char* name) {
  // Emptied before the event, so a handler that ends the gesture again finds none and no second
  // end event follows.
  std::shared_ptr<Gesture> ended = std::exchange(*activeGesture, nullptr);
  if (!ended) return;
  ended->tempoFineGesture = Clock::Get().RealTime();
  Raise(name, event, ended);
}

// ---- Events ----

void BTouchable::DebugPrint(std::string_view message) const {
  if (debug_log) EngineLog::Info(message);
}

void BTouchable::Raise(const char* name, const Event<BTouch&>& event, BTouch& touch, bool boundOnly) {
  // Tested here as well as in DebugPrint, so that the text is not built when nobody will see it.
  if (debug_log) DebugPrint(fmt::format("{} {}", touch.fingerId, name));
  if (boundOnly ? event.IsBound() : bool(event)) Call(name, event, touch);
}

// The callers hold their own shared pointer, so the gesture outlives a handler that ends it.
void BTouchable::Raise(const char* name, const Event<Gesture&>& event, const std::shared_ptr<Gesture>& gesture) {
  DebugPrint(name);
  if (event.IsBound()) Call(name, event, *gesture);
}

// Unlike Guarded, which would need the whole name as a text in every frame, this builds it only after an exception.
template <class Argument>
void BTouchable::Call(const char* name, const Event<Argument&>& event, Argument& argument) const {
  // Since the exception stops here, callers finish their work: DestroyTouch still removes the
  // touch after a failing onRelease handler.
  try {
    event.Raise(argument);
  } catch (...) {
    EngineLog::CurrentException(fmt::format("{} of \"{}\"", name, Object().name));
  }
}
