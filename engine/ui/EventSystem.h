#pragma once

#include <memory>

#include "engine/core/World.h"

struct Touch;

// A finger or the mouse, from its press to its end. Positions are pixels of the screen.
struct PointerEvent {
  int finger = 0;
  Vec2 position{};
  Vec2 pressPosition{};
  Vec2 movement{};  // since the frame before

  // What handles its press, and what handles its drag; none when nothing does.
  Ref<SceneObject> pressed{}, dragged{};
  bool isDragging = false;
};

// ---- What components derive from to hear of pointers ----
//
// An event goes to the object under the pointer or to the nearest one above it that has a handler for this event, and
// there to all its enabled handlers.

class PointerDownHandler {
 public:
  virtual void OnPointerDown(PointerEvent& event) = 0;
};

// Goes to the object that got the press, wherever the pointer is by now.
class PointerUpHandler {
 public:
  virtual void OnPointerUp(PointerEvent& event) = 0;
};

// Pressed and released over the same object, without being dragged away by another one such as a scroll view.
class ClickHandler {
 public:
  virtual void OnClick(PointerEvent& event) = 0;
};

// The pointer has left the object and all that is below it, or it is gone. After a release this comes last.
class PointerExitHandler {
 public:
  virtual void OnPointerExit(PointerEvent& event) = 0;
};

class DragHandler {
 public:
  // With the press, when nobody knows yet whether it becomes a drag.
  virtual void OnPotentialDrag([[maybe_unused]] PointerEvent& event) {}
  // The pointer has moved farther than a resting finger does.
  virtual void OnBeginDrag([[maybe_unused]] PointerEvent& event) {}
  virtual void OnDrag(PointerEvent& event) = 0;
  virtual void OnEndDrag([[maybe_unused]] PointerEvent& event) {}
};

class WheelHandler {
 public:
  virtual void OnWheel(Vec2 notches) = 0;
};

// Becomes the selected element when it is pressed; a press elsewhere ends that.
class Selectable {
 public:
  virtual bool CanBeSelected() const { return true; }
  virtual void OnSelected([[maybe_unused]] bool selected) {}
};

// Finds things of the world under a pixel where no interface element lies.
class WorldPicker {
 public:
  virtual SceneObject* Pick(Vec2 pixel) = 0;
};

// Tells interface elements, and pickable things in the world, what the fingers do to them.
class EventSystem final : public FrameSystem {
 public:
  static EventSystem& Get();

  // The interface elements that catch touches at a pixel, the topmost first.
  std::vector<SceneObject*> ObjectsUnder(Vec2 pixel) const;
  // Whether one of them is on a layer, such as "UI".
  bool IsOverUI(std::string_view uiLayerName, Vec2 position) const;
  // Whether one of them is the object or stands below it.
  bool IsOver(Vec2 pixel, const SceneObject& object) const;

  // The object that a tap on `hit` would be for; none when nobody handles it.
  static SceneObject* FindTapped(SceneObject* hit);

  SceneObject* Selected() const { return selected.Get(); }
  void Select(SceneObject* object);

  // How many pixels a finger may move and still rest; on dense screens it may move further.
  static constexpr int DRAG_THRESHOLD = 16;
  int dragThreshold = DRAG_THRESHOLD;
  WorldPicker* worldPicker = nullptr;

  void ReadInput() override;
  void SendPointerEvents() override;
  void BeforeFrameCallbacks() override;
  void AfterFrameCallbacks() override;
  void Draw() override;

 private:
  struct Pointer {
    PointerEvent event;
    Ref<SceneObject> clicked;  // what handles its click
    Ref<SceneObject> over;     // what lay under it last
    bool isOver = false;
  };

  SceneObject* Topmost(Vec2 pixel) const;
  // By what has come up since the press, and takes the tap away, also from a finger that rests until it has gone again.
  bool IsCovered(const Pointer& pointer) const;
  void Press(Pointer& pointer, const Touch& touch);
  void Move(Pointer& pointer);
  void Drag(Pointer& pointer);
  void Release(Pointer& pointer);
  void Cancel(Pointer& pointer);
  void SetOver(Pointer& pointer, SceneObject* now);

  // They keep their addresses, so that handlers may hold on to an event during its press.
  std::vector<std::unique_ptr<Pointer>> pointers;
  Ref<SceneObject> selected;
};
