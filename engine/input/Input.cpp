/*
 * Gathers events in a queue and turns them into the state of one frame. ReadInput first ages the
 * touches of the last frame, then offers the queued events in order to Apply; whatever that
 * refuses stays queued for the next frame. New presses pass the filter, which may drop them or
 * have them put in heldBack until their finger moves. The primary pointer is updated last, as it
 * is read off the finished touches.
 */
#include "engine/input/Input.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/draw/Screen.h"

namespace {

// How far a resting finger may roll, relative to the screen's shorter side.
constexpr float RESTING_REACH = 0.05f;
constexpr double RESTING_SECONDS = 0.8;
// How far a finger may slip in the second tap of a double tap without swiping, relative to the shorter side.
constexpr float SLIPPING_REACH = 0.1f;
// How far the thumbs that hold the device reach in from its sides, relative to the shorter side.
constexpr float GRIP_REACH = 0.08f;

float ShorterSide() { return std::min(Screen::Get().Size().x, Screen::Get().Size().y); }

bool HasMoved(Vec2 from, Vec2 to, float reach = RESTING_REACH) { return (to - from).Length() > reach * ShorterSide(); }

bool IsAtSide(Vec2 place) { return std::min(place.x, Screen::Get().Size().x - place.x) < GRIP_REACH * ShorterSide(); }

}  // namespace

Input& Input::Get() {
  static Input input;
  return input;
}

bool Input::TouchesWereCancelled() const {
  return std::ranges::count(touches, TouchPhase::Cancelled, &Touch::phase) > 0;
}

// A key that went down and up within one frame has already left keysHeld, but still counts as held
// in that frame.
bool Input::IsHeld(Key key) const { return std::ranges::count(keysHeld, key) || WentDown(key); }

bool Input::WentDown(Key key) const { return std::ranges::count(keysDown, key); }

void Input::Take(Key key) {
  std::erase(keysHeld, key);
  std::erase(keysDown, key);
}

void Input::CancelTouches() {
  // Touches and movements that no frame has seen yet are dropped. Keys stay.
  std::erase_if(events, [](const Event& event) { return event.source != KEYBOARD; });
  heldBack.clear();
  // A touch that is already over gets a Cancel as well. By the next ReadInput it is gone from the
  // list, and ApplyToNew ignores the event.
  for (const auto& pressed : {touches, sideButtons}) {
    for (const Touch& touch : pressed) events.push_back({touch.source, Event::Cancel, touch.position});
  }
}

void Input::Move(std::int64_t source, Vec2 position) {
  events.push_back({source, Event::Move, position});
  if (source != MOUSE) return;
  for (const Touch& button : sideButtons) events.push_back({button.source, Event::Move, position});
}

void Input::ReadInput() {
  keysDown.clear();
  for (std::vector<Touch>* pressed : {&touches, &sideButtons}) {
    std::erase_if(*pressed, [](const Touch& touch) { return touch.IsOver(); });
    for (Touch& touch : *pressed) {
      touch.phase = TouchPhase::Stationary;
      touch.movement = {};
      touch.path.clear();
    }
  }
  // The events of a finger stay in order: if one must wait, the later ones wait too. Keys and fingers also wait for
  // each other, as a typed digit belongs to the square that was tapped before it.
  std::vector<Event> waiting;
  for (const Event& event : events) {
    auto comesFirst = [&](const Event& other) {
      return other.source == event.source || other.source == KEYBOARD || event.source == KEYBOARD;
    };
    if (std::ranges::any_of(waiting, comesFirst) || !Apply(event)) waiting.push_back(event);
  }
  events = std::move(waiting);
  UpdatePrimary();
  wheel = std::exchange(wheelEvents, {});
}

bool Input::Apply(const Event& event) {
  if (event.source == KEYBOARD) {
    ApplyKey(event);
    return true;
  }
  hasMouse |= event.source == MOUSE || IsSideButton(event.source);
  std::vector<Touch>& pressed = PressedLike(event.source);
  auto touch = std::ranges::find(pressed, event.source, &Touch::source);
  if (touch == pressed.end()) return ApplyToNew(event);
  // A phase set by a press or release must last the whole frame. Press, release and press queued
  // together thus take three frames: Began, Ended, Began.
  if (touch->phase == TouchPhase::Began || touch->IsOver()) return false;

  touch->movement += event.position - touch->position;
  touch->position = event.position;
  touch->path.push_back(event.position);
  touch->isUsed |= HasMoved(touch->start, event.position);
  if (event.kind == Event::Release) {
    touch->phase = TouchPhase::Ended;
  } else if (event.kind == Event::Cancel) {
    touch->phase = TouchPhase::Cancelled;
  } else if (touch->movement != Vec2{}) {
    touch->phase = TouchPhase::Moved;
  }
  return true;
}

void Input::ApplyKey(const Event& event) {
  // Erased first, so a repeated press doesn't list the key twice as held, though it does count as
  // going down again.
  std::erase(keysHeld, event.key);
  if (event.kind != Event::Press || (filter && !filter->Accepts(event.key))) return;
  keysHeld.push_back(event.key);
  keysDown.push_back(event.key);
}

bool Input::ApplyToNew(const Event& event) {
  if (event.kind == Event::Press) {
    // The press waits, so that a frame shows the resting fingers as cancelled before the new one
    // appears.
    if (MakeWay()) return false;
    std::erase_if(heldBack, [&](const Event& press) { return press.source == event.source; });
    auto answer = filter ? filter->Accepts(event.position) : InputFilter::Answer::Yes;
    if (answer == InputFilter::Answer::Yes) Begin(event);
    if (answer == InputFilter::Answer::OnceItMoves) heldBack.push_back(event);
    return true;
  }
  if (event.kind == Event::Move && !primary.isHeld) primary.position = event.position;
  auto press = std::ranges::find(heldBack, event.source, &Event::source);
  if (press == heldBack.end()) return true;
  // On a play area whose shorter side is 750, a finger must move more than 75 pixels, the mouse
  // more than 37.5.
  bool isSwipe = HasMoved(press->position, event.position, event.source == MOUSE ? RESTING_REACH : SLIPPING_REACH);
  if (isSwipe) {
    Begin(*press);
    PressedLike(press->source).back().isSwipe = true;
  }
  if (isSwipe || event.kind == Event::Release) heldBack.erase(press);
  // When a swipe begins, this event waits: the touch starts where the finger went down, and moves
  // from there in the next frame.
  return !isSwipe;
}

void Input::Begin(const Event& press) {
  int finger = IsSideButton(press.source) ? int(press.source) : FreeFinger();
  PressedLike(press.source)
      .push_back({.finger = finger,
                  .position = press.position,
                  .source = press.source,
                  .start = press.position,
                  .startTime = Clock::Get().FrameRealTime()});
}

bool Input::MakeWay() {
  // At time 10, a resting finger that went down at 9.0 gives way, and one from 9.5 stays.
  double latest = Clock::Get().FrameRealTime() - RESTING_SECONDS;
  bool hasMadeWay = false;
  for (Touch& touch : touches) {
    if (touch.isUsed || touch.IsOver() || touch.source == MOUSE || touch.startTime > latest) continue;
    touch.phase = TouchPhase::Cancelled;
    hasMadeWay = true;
  }
  return hasMadeWay;
}

void Input::Hold(int finger) {
  auto touch = std::ranges::find(touches, finger, &Touch::finger);
  if (touch != touches.end() && !IsAtSide(touch->start)) touch->isUsed = true;
}

// A touch that is over still occupies its number until the next frame, so UpdatePrimary can find
// it by that number.
int Input::FreeFinger() const {
  int finger = 0;
  while (std::ranges::count(touches, finger, &Touch::finger)) ++finger;
  return finger;
}

void Input::UpdatePrimary() {
  primary.wentDown = primary.wentUp = false;
  auto touch = std::ranges::find(touches, primary.finger, &Touch::finger);
  if (!primary.isHeld) {
    // Only a new touch takes over. A finger already down when the first one lifts doesn't become
    // primary.
    touch = std::ranges::find(touches, TouchPhase::Began, &Touch::phase);
    if (touch == touches.end()) return;
    primary.finger = touch->finger;
    primary.isHeld = primary.wentDown = true;
  }
  // While the pointer is held, its touch is in the list: ReadInput removes a touch one frame after
  // it is over, and by then the hold has ended.
  primary.position = touch->position;
  if (touch->IsOver()) {
    primary.isHeld = false;
    primary.wentUp = true;
  }
}
