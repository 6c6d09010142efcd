#pragma once

#include <memory>

#include "engine/core/World.h"

struct Touch;

// A finger or the mouse, from its press to its end. Positions are pixels of the screen.
struct PointerEvent {
  int finger = 0;
  Vec2 position{};
  Vec2 pressPosition{};
  Vec2 movement{};  // since the previous frame

  // The objects that handle its press and its drag, if any.
  Ref<SceneObject> pressed{}, dragged{};
  bool isDragging = false;
};

// ---- Interfaces for components that handle pointers ----
//
// An event goes to the object under the pointer or, if that has no handler for it, to the nearest ancestor that has
// one. There, all enabled handlers get it.

class PointerDownHandler {
 public:
  virtual void OnPointerDown(PointerEvent& event) = 0;
};

// Called on the object that was pressed, wherever the pointer is by then.
class PointerUpHandler {
 public:
  virtual void OnPointerUp(PointerEvent& event) = 0;
};

// Called when the pointer was pressed and released over the same object, unless a scroll view or the like took over the
// drag.
class ClickHandler {
 public:
  virtual void OnClick(PointerEvent& event) = 0;
};

// Called when the pointer has left the object and everything below it, or has ended. It is the last event after a
// release.
class PointerExitHandler {
 public:
  virtual void OnPointerExit(PointerEvent& event) = 0;
};

class DragHandler {
 public:
  // Called with the press, before it is known whether it becomes a drag.
  virtual void OnPotentialDrag([[maybe_unused]] PointerEvent& event) {}
  // Called when the pointer has moved farther than a resting finger would.
  virtual void OnBeginDrag([[maybe_unused]] PointerEvent& event) {}
  virtual void OnDrag(PointerEvent& event) = 0;
  virtual void OnEndDrag([[maybe_unused]] PointerEvent& event) {}
};

class WheelHandler {
 public:
  virtual void OnWheel(Vec2 notches) = 0;
};

// An element that is selected when it is pressed, until something else is pressed.
class Selectable {
 public:
  virtual bool CanBeSelected() const { return true; }
  virtual void OnSelected([[maybe_unused]] bool selected) {}
};

// Finds objects in the world under a pixel that no interface element covers.
class WorldPicker {
 public:
  virtual SceneObject* Pick(Vec2 pixel) = 0;
};

// Sends pointer events to interface elements and to pickable objects in the world.
class EventSystem final : public FrameSystem {
 public:
  static EventSystem& Get();

  // The interface elements at a pixel that catch touches, topmost first.
  std::vector<SceneObject*> ObjectsUnder(Vec2 pixel) const;
  // Whether one of them is on a layer, such as "UI".
  bool IsOverUI(std::string_view uiLayerName, Vec2 position) const;
  // Whether one of them is the object or one of its descendants.
  bool IsOver(Vec2 pixel, const SceneObject& object) const;

  // The object that would handle a tap on `hit`; null if there is none.
  static SceneObject* FindTapped(SceneObject* hit);

  SceneObject* Selected() const { return selected.Get(); }
  void Select(SceneObject* object);

  // How many pixels a finger may move without dragging. It is more on screens with a high pixel density.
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
    Ref<SceneObject> over;     // the last object under it
    bool isOver = false;
  };

  SceneObject* Topmost(Vec2 pixel) const;
  // Whether something like a popup has appeared over the pressed object. This ends the press at once, so that the
  // object is not clicked even if the popup is closed before the finger is lifted.
  bool IsCovered(const Pointer& pointer) const;
  void Press(Pointer& pointer, const Touch& touch);
  void Move(Pointer& pointer);
  void Drag(Pointer& pointer);
  void Release(Pointer& pointer);
  void Cancel(Pointer& pointer);
  void SetOver(Pointer& pointer, SceneObject* now);

  // Each is allocated separately, so that handlers may keep a reference to its event during a press.
  std::vector<std::unique_ptr<Pointer>> pointers;
  Ref<SceneObject> selected;
};
