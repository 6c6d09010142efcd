#pragma once

#include <functional>
#include <optional>

#include "engine/base/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "foundation/Enforce.h"
#include "foundation/ListExtensions.h"
#include "foundation/Timers.h"
#include "toolkit/touch/DragLine.h"

// Lets the player select a chain of objects by dragging a finger over them, and draws the chain as a line whose loose
// end follows the finger. Dragging back removes the last object from the chain.
//
// The game calls CheckTouches in every frame in which it accepts input, and decides in `isTouching` which objects can
// be selected. Objects that are already in the chain must be accepted too, or dragging back does nothing:
//
//   sequencer->CheckTouches(blocks, 999, {
//       .isTouching = [&](Block& block, Vec2 point, float unit) { return CanJoin(block) && ...; },
//       .onSelected = [&](Block& block) { block.Light(); },
//       ...});
template <class T>
class LineSequencer : public DragLine {
 public:
  using Objects = std::vector<Ref<T>>;
  using CenterPos = std::function<Vec3(T&)>;

  // All are called within CheckTouches, so they may capture local variables by reference.
  struct Callbacks {
    // Whether a finger at a point of the world touches the object; `unit` is the size of a canvas unit there.
    std::function<bool(T&, Vec2 point, float unit)> isTouching;
    std::function<void(T&)> onSelected;
    // At the end of a touch, this is called for all selected objects, and then for all objects in the list.
    std::function<void(T&, bool isTouchEnd)> onDeselected;
    CenterPos getCenterPos;
    // The chain still exists when this is called, unless the touch was cancelled and `clearSequenceOnTouchCancel` is
    // set.
    std::function<void()> onTouchEnded;
    // The loose end has moved.
    std::function<void()> listUpdatedMaybe{};
    // Called after a jump back instead of `onDeselected`, with the removed objects, the last one first.
    std::function<void(const Objects&, bool isTouchEnd)> onDeselectedMultiple{};
  };

  // The chain, in order.
  Objects selectedObjs;
  bool drawUnfinishedSegment = true;
  // Whether dragging back to any object of the chain cuts the chain there. If not, this only works with the last but
  // one.
  bool canJumpBackToAnyPoint = false;
  // Whether a touch that the system cancels clears the chain. Otherwise the finger counts as lifted.
  bool clearSequenceOnTouchCancel = false;
  // The time since the beginning of the last touch that could start a chain. Used to tell taps from drags.
  std::optional<TimerExcludingAppPauses> timeSinceLastTouchBeginTimer;

  // With `maxSelectedObjs` objects or more, the chain has no loose end, but it can still grow. If several objects are
  // under the finger, the first one in the list counts. Callbacks may change the list.
  void CheckTouches(const Objects& objs, int maxSelectedObjs, const Callbacks& callbacks) {
    auto touches = Input::Get().Touches();
    if (touches.empty() || !Enforce::NotNull(Camera::Main())) return;
    for (const Touch& early : std::exchange(earlyTouches, {})) {
      // Ignores a hand that was only resting on the screen in the meantime.
      auto now = std::ranges::find(touches, early.finger, &Touch::finger);
      if (now != touches.end() && now->isUsed) Follow(early, objs, maxSelectedObjs, callbacks);
    }
    for (const Touch& touch : touches) Follow(touch, objs, maxSelectedObjs, callbacks);
    bool hidesEnd = !drawUnfinishedSegment && HasLooseEnd();
    ShowLine(std::span(points).first(points.size() - hidesEnd));
  }

  // Call this instead of CheckTouches while the game is busy for a moment. The movements of a finger in the meantime
  // count afterwards, unless it was lifted or has been down for more than a second.
  void AwaitTouches() {
    for (const Touch& touch : Input::Get().Touches()) {
      earlyTouches.push_back(touch);
      bool isVain = touch.IsOver() || Clock::Get().FrameRealTime() - touch.startTime > LONGEST_WAIT;
      if (isVain) std::erase_if(earlyTouches, [&](const Touch& early) { return early.finger == touch.finger; });
    }
  }

  // The finger that drags the chain, in its current state. Null without a chain.
  const Touch* DraggingTouch() const {
    auto touches = Input::Get().Touches();
    auto touch = std::ranges::find(touches, finger, &Touch::finger);
    return selectedObjs.empty() || touch == touches.end() ? nullptr : &*touch;
  }

  // These change the chain without callbacks. The line is updated with the next touch.
  void Reset() {
    selectedObjs.clear();
    points.clear();
  }
  void SetSelectedObjs(const Objects& objs, const CenterPos& getCenterPos) {
    Objects newObjs = objs;
    Reset();
    for (const Ref<T>& obj : newObjs) AddObjectToLine(*obj, getCenterPos);
  }
  void AddObjectToLine(T& obj, const CenterPos& getCenterPos) {
    if (HasLooseEnd()) points.pop_back();
    selectedObjs.emplace_back(obj);
    points.push_back(getCenterPos(obj).XY());
  }

 private:
  // The distance between two checks along a finger's path, in canvas units. A quick finger passes several objects in
  // one frame, and may only touch the edge of some.
  static constexpr float STEP = 6;
  // In seconds. A finger that has been down for longer was not meant for what is there when the game accepts input
  // again.
  static constexpr double LONGEST_WAIT = 1;

  bool HasLooseEnd() const { return points.size() > selectedObjs.size(); }
  void DropPointsBeyondChain() { points.resize(std::min(points.size(), selectedObjs.size())); }
  bool IsSelected(T& obj) const { return std::ranges::find(selectedObjs, Ref<T>(obj)) != selectedObjs.end(); }

  static Vec2 ToWorld(Vec2 pixel) {
    const Camera& camera = *Camera::Main();
    return camera.PixelToWorld({pixel, camera.nearDistance}).XY();
  }

  T* GetObjAtPosition(Vec2 pos, const Objects& objs, const Callbacks& callbacks) const {
    float unit = canvas->UnitInWorld();
    for (std::size_t i = 0; i < objs.size(); ++i) {
      T* obj = objs[i].Get();
      if (obj && callbacks.isTouching(*obj, pos, unit)) return obj;
    }
    return nullptr;
  }

  void Follow(const Touch& touch, const Objects& objs, int maxSelectedObjs, const Callbacks& callbacks) {
    if (selectedObjs.empty()) finger = touch.finger;
    if (touch.phase == TouchPhase::Began) Begin(touch, objs, callbacks);
    if (touch.finger != finger) return;
    // A quick finger may still move in the frame in which it is lifted.
    bool isFlicked = touch.phase == TouchPhase::Ended && touch.movement != Vec2{};
    if (touch.phase == TouchPhase::Moved || isFlicked) Move(touch, objs, maxSelectedObjs, callbacks);
    if (touch.IsOver()) End(touch, objs, callbacks);
  }

  void Begin(const Touch& touch, const Objects& objs, const Callbacks& callbacks) {
    // Checked before the call of `isTouching`, which may extend the chain.
    if (!selectedObjs.empty()) {
      PrefixedLog("CheckTouches()").Warning("selectedObjs unexpectedly non-empty on touch begin");
      return;
    }
    timeSinceLastTouchBeginTimer.emplace();
    Enforce::GreaterThan(objs.size(), 0, "No blocks!?");
    T* obj = GetObjAtPosition(ToWorld(touch.position), objs, callbacks);
    if (!obj) return;
    Input::Get().Hold(touch.finger);
    Reset();
    AddObjectToLine(*obj, callbacks.getCenterPos);
    callbacks.onSelected(*obj);
  }

  void Move(const Touch& touch, const Objects& objs, int maxSelectedObjs, const Callbacks& callbacks) {
    Enforce::GreaterThan(objs.size(), 0, "No blocks!?");
    T* obj = nullptr;
    Vec2 from = touch.position - touch.movement;
    for (Vec2 to : touch.path) {
      float length = (to - from).Length() / canvas->PixelsPerUnit();
      int steps = std::max(1, int(std::ceil(length / STEP)));
      for (int step = 1; step <= steps; ++step) {
        obj = GetObjAtPosition(ToWorld(Lerp(from, to, float(step) / float(steps))), objs, callbacks);
        if (obj) DragOnto(*obj, callbacks);
      }
      from = to;
    }
    if (obj || int(selectedObjs.size()) >= maxSelectedObjs) return;
    if (HasLooseEnd()) points.pop_back();
    points.push_back(ToWorld(touch.position));
    if (callbacks.listUpdatedMaybe) callbacks.listUpdatedMaybe();
  }

  void DragOnto(T& obj, const Callbacks& callbacks) {
    std::size_t count = selectedObjs.size();
    if (count >= 2 && selectedObjs[count - 2] == &obj) {
      Ref<T> removed = ListExtensions::RemoveLast(selectedObjs);
      DropPointsBeyondChain();
      if (removed) callbacks.onDeselected(*removed, false);
    } else if (!IsSelected(obj)) {
      AddObjectToLine(obj, callbacks.getCenterPos);
      callbacks.onSelected(obj);
    } else if (canJumpBackToAnyPoint && selectedObjs.back() != &obj) {
      Objects removed;
      while (selectedObjs.back() != &obj) removed.push_back(ListExtensions::RemoveLast(selectedObjs));
      if (callbacks.onDeselectedMultiple) callbacks.onDeselectedMultiple(removed, false);
      DropPointsBeyondChain();
    }
  }

  void End(const Touch& touch, const Objects& objs, const Callbacks& callbacks) {
    bool isDropped = touch.phase == TouchPhase::Cancelled && clearSequenceOnTouchCancel;
    if (!isDropped) callbacks.onTouchEnded();
    auto deselect = [&](const Objects& all) {
      for (std::size_t i = 0; i < all.size(); ++i) {
        if (T* obj = all[i].Get()) callbacks.onDeselected(*obj, true);
      }
    };
    deselect(selectedObjs);
    deselect(objs);
    Reset();
    if (isDropped) callbacks.onTouchEnded();
  }

  // In the world: the centre of each selected object, followed by the loose end, if there is one.
  std::vector<Vec2> points;
  std::vector<Touch> earlyTouches;
  // The finger that began the chain. All others are ignored until the chain has ended.
  int finger = 0;
};
