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

BTouch* BTouchable::CreateTouch(int fingerId, BTouch::TouchType type, Vec2 virtualPosition) {
  if (int(touches->size()) >= maximumTouchesAllowed || NumTouches() >= maximumTouchesAllowedOnThisTouchable) {
    return nullptr;
  }
  auto touch = std::make_shared<BTouch>(*this, fingerId, type);
  touch->SetVirtualPosition(virtualPosition);
  touches->push_back(touch);
  touch->Begin();
  if (touches->size() == 2) {
    *activeGesture = std::make_shared<Gesture>(*touches->front(), *touches->back());
    Raise("OnGestureBegin", gestureEvents.onGestureBegin, *activeGesture);
  }
  return touch->isDestroyed ? nullptr : touch.get();
}

BTouch* BTouchable::CreateVirtualTouch(Vec2 pixel) {
  int id = -11;
  while (FindTouchWithFingerId(id)) --id;
  return CreateTouch(id, BTouch::TouchType::Virtual, pixel);
}

void BTouchable::DestroyTouch(BTouch* touch) {
  if (!touch || std::exchange(touch->isDestroyed, true)) return;
  touch->endTouchTime = Clock::Get().RealTime();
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
  auto now = *touches;
  for (auto touch = now.rbegin(); touch != now.rend(); ++touch) DestroyTouch(touch->get());
}

void BTouchable::CancelAllTouches() {
  auto now = *touches;
  for (auto touch = now.rbegin(); touch != now.rend(); ++touch) CancelTouch(touch->get());
}

void BTouchable::Remove(BTouch& touch) {
  std::erase_if(*touches, [&](const auto& t) { return t.get() == &touch; });
  if (touches->size() < 2) DestroyGesture();
}

bool BTouchable::TakeTapNear(Vec2 positionScreen) {
  auto first = std::ranges::find_if(*tapInstances, [&](const TapInstance& tap) {
    return (tap.positionScreen - positionScreen).Length() < doubleTapDistanceThreshold;
  });
  if (first != tapInstances->end()) {
    tapInstances->erase(first);
    return true;
  }
  if (touchEvents.onDoubleTap.IsBound()) tapInstances->push_back({positionScreen});
  return false;
}

// ---- Every step ----

void BTouchable::OnFrame() {
  if (!allowOnlyVirtualTouches) {
    for (const Touch& touch : Input::Get().Touches()) {
      if (touch.phase == TouchPhase::Began) {
        DestroyTouch(FindTouchWithFingerId(touch.finger));
        CreateTouch(touch.finger, BTouch::TouchType::Touch);
      }
      if (touch.IsOver()) DestroyTouch(FindTouchWithFingerId(touch.finger));
    }
  }
  if (!runOnFixedUpdate) UpdateTouches(Clock::Get().UnscaledDeltaTime());
}

void BTouchable::OnPhysicsStep() {
  if (runOnFixedUpdate) UpdateTouches(PHYSICS_STEP);
}

void BTouchable::UpdateTouches(float seconds) {
  if (touches->empty() && tapInstances->empty()) return;
  for (const auto& touch : std::vector(*touches)) {
    if (!touch->isDestroyed) touch->Update(seconds);
  }
  if (*activeGesture) UpdateGesture(seconds);
  for (TapInstance& tap : *tapInstances) tap.age += seconds;
  std::erase_if(*tapInstances, [&](const TapInstance& tap) { return tap.age > doubleTapTimeThreshold; });
}

void BTouchable::OnDisable() {
  CancelAllTouches();
  CancelGesture();
  tapInstances->clear();
}

// ---- Gestures ----

void BTouchable::UpdateGesture(float seconds) {
  std::shared_ptr<Gesture> gesture = *activeGesture;
  Gesture& g = *gesture;
  g.previous = std::exchange(g.now, g.FindPose());
  g.gestureTime += seconds;
  Raise("OnGestureKeep", gestureEvents.onGestureKeep, gesture);

  auto follow = [&](const char* name, bool& hasBegun, bool otherHasBegun, bool begins, bool goesOn,
                    const Event<Gesture&>& onBegin, const Event<Gesture&>& onChanged) {
    if (allowOnlyOneGestureAtATime && otherHasBegun) return;
    if (hasBegun) {
      if (goesOn) Raise(name, onChanged, gesture);
    } else if (begins) {
      hasBegun = true;
      Raise(name, onBegin, gesture);
    }
  };
  // Half a turn to the left is half a turn to the right.
  auto turnSince = [&](const Gesture::Pose& pose) { return std::remainder(g.now.rotation - pose.rotation, 360.f); };
  float spread = std::abs(g.now.distanceScreen - g.initial.distanceScreen);
  float way = (g.now.middleScreen - g.initial.middleScreen).Length();
  bool isSpreading = g.now.distanceScreen != g.previous.distanceScreen;
  bool isMoving = (g.now.middleScreen - g.previous.middleScreen).LengthSquared() >= 1e-10f;
  bool isPan = way >= panDistanceThreshold && spread < touchesDistanceThresholdForPan;
  bool isRotation = std::abs(turnSince(g.initial)) > rotationThreshold;

  const GestureEvents& events = gestureEvents;
  follow("OnPinch", g.hasPinched, g.hasPanned || g.hasRotated, spread >= pinchDistanceThreshold, isSpreading,
         events.onPinchBegin, events.onPinchChanged);
  follow("OnPan", g.hasPanned, g.hasPinched || g.hasRotated, isPan, isMoving, events.onPanBegin, events.onPanChanged);
  follow("OnRotate", g.hasRotated, g.hasPinched || g.hasPanned, isRotation, turnSince(g.previous) != 0,
         events.onRotateBegin, events.onRotateChanged);
}

void BTouchable::EndGesture(const Event<Gesture&>& event, const char* name) {
  if (std::shared_ptr<Gesture> ended = std::exchange(*activeGesture, nullptr)) Raise(name, event, ended);
}

// ---- Events ----

void BTouchable::Raise(const char* name, const Event<BTouch&>& event, BTouch& touch, bool boundOnly) {
  if (debugLog) EngineLog::Info(fmt::format("{} {}", touch.fingerId, name));
  if (boundOnly ? !event.IsBound() : !event) return;
  Guarded(fmt::format("{} of \"{}\"", name, Object().name), [&] { event.Raise(touch); });
}

void BTouchable::Raise(const char* name, const Event<Gesture&>& event, const std::shared_ptr<Gesture>& gesture) {
  if (debugLog) EngineLog::Info(name);
  if (event.IsBound()) Guarded(fmt::format("{} of \"{}\"", name, Object().name), [&] { event.Raise(*gesture); });
}
