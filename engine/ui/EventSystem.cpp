/*
 * Turns the touches of each frame into calls to handler components. SendPointerEvents keeps one
 * Pointer per finger from its press to its end. Press decides which objects will get the press,
 * the click and the drag; Move, Release and Cancel then work with these remembered objects instead
 * of choosing new ones. Handlers may destroy objects at any time, so targets are kept as Refs, and
 * Send skips those that are gone. Picking depends on where the canvases stand, so they are fitted
 * to the camera before touches are handled and in the other steps of the frame.
 */
#include "engine/ui/EventSystem.h"

#include <fmt/format.h>

#include "engine/core/Layers.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Overlay.h"
#include "engine/ui/Picking.h"

namespace {

// Inactive or disabled components don't count, so an event passes by a disabled handler and goes
// on to the parent.
template <class Handler>
bool Handles(const SceneObject& object) {
  return std::ranges::any_of(object.Components(), [](const auto& component) {
    return component->IsActiveAndEnabled() && dynamic_cast<Handler*>(component.get());
  });
}

// Starts with the object itself. Null stays null, so the result of a pick can be passed in
// unchecked.
template <class Handler>
SceneObject* FindHandler(SceneObject* object) {
  while (object && !Handles<Handler>(*object)) object = object->Parent();
  return object;
}

// Calls all handlers that the object has now, except those that are destroyed or disabled before it is their turn.
template <class Handler, class Argument>
void Send(const Ref<SceneObject>& target, const char* name, void (Handler::*method)(Argument),
          std::type_identity_t<Argument> argument) {
  if (!target) return;
  // The list is copied first because a handler may add or destroy components, which would upset a
  // loop over the object's own list.
  std::vector<Ref<Component>> components;
  for (const auto& component : target->Components()) components.emplace_back(component.get());
  for (const Ref<Component>& component : components) {
    if (!component || !component->IsActiveAndEnabled()) continue;
    if (auto* handler = dynamic_cast<Handler*>(component.Get())) {
      // An exception ends only this one call; the object's other handlers still get the event.
      Guarded(fmt::format("{} of \"{}\"", name, component->Object().name), [&] { (handler->*method)(argument); });
    }
  }
}

}  // namespace

EventSystem& EventSystem::Get() {
  static EventSystem system;
  return system;
}

// ---- What lies under a pixel ----

std::vector<SceneObject*> EventSystem::ObjectsUnder(Vec2 pixel) const {
  std::vector<SceneObject*> objects;
  for (Graphic* graphic : PickGraphics(pixel)) objects.push_back(&graphic->Object());
  return objects;
}

bool EventSystem::IsOverUI(std::string_view uiLayerName, Vec2 position) const {
  int layer = Layer(uiLayerName);
  // All hits count, not just the topmost, so an element on the layer is found even beneath one
  // from another layer.
  return std::ranges::any_of(ObjectsUnder(position), [&](SceneObject* object) { return object->layer == layer; });
}

bool EventSystem::IsOver(Vec2 pixel, const SceneObject& object) const {
  return std::ranges::any_of(ObjectsUnder(pixel), [&](SceneObject* hit) { return hit->IsWithin(object); });
}

SceneObject* EventSystem::FindTapped(SceneObject* hit) {
  // A press handler wins over a click handler, even if it sits on a more distant ancestor.
  SceneObject* pressed = FindHandler<PointerDownHandler>(hit);
  return pressed ? pressed : FindHandler<ClickHandler>(hit);
}

SceneObject* EventSystem::Topmost(Vec2 pixel) const {
  std::vector<SceneObject*> objects = ObjectsUnder(pixel);
  // Interface elements hide the world: the picker is asked only if no element catches the pixel.
  if (!objects.empty()) return objects.front();
  return worldPicker ? worldPicker->Pick(pixel) : nullptr;
}

void EventSystem::Select(SceneObject* object) {
  if (selected == object) return;
  // The new selection is stored before either call, so a handler that asks for Selected() already
  // gets the new object. Null just deselects, as Send ignores an empty target.
  Ref<SceneObject> before = std::exchange(selected, object);
  Send(before, "OnSelected", &Selectable::OnSelected, false);
  Send(selected, "OnSelected", &Selectable::OnSelected, true);
}

// ---- The frame ----

void EventSystem::ReadInput() { Canvas::FitAll(); }
void EventSystem::BeforeFrameCallbacks() { Canvas::FitAll(); }
void EventSystem::AfterFrameCallbacks() { Canvas::FitAll(); }
void EventSystem::Draw() { Canvas::FitAll(); }

void EventSystem::SendPointerEvents() {
  Canvas::FitAll();
  const Input& input = Input::Get();
  for (const Touch& touch : input.Touches()) {
    auto found = std::ranges::find(pointers, touch.finger, [](const auto& pointer) { return pointer->event.finger; });
    if (touch.phase == TouchPhase::Began) {
      // There is at most one Pointer per finger, so a leftover one makes way for the new press.
      if (found != pointers.end()) pointers.erase(found);
      Pointer& pointer = *pointers.emplace_back(std::make_unique<Pointer>());
      pointer.event.finger = touch.finger;
      pointer.event.position = pointer.event.pressPosition = touch.position;
      Press(pointer, touch);
      continue;
    }
    // The finger's press is unknown or was ended early, for example by an overlay. The rest of its
    // touch is ignored until it begins again.
    if (found == pointers.end()) continue;
    Pointer& pointer = **found;
    pointer.event.movement = touch.movement;
    pointer.event.position = touch.position;
    // Movement is handled before the end, as both can come in the same frame. A finger that moves
    // 30 pixels and lifts at once still begins a drag, and then ends it.
    if (touch.movement != Vec2{}) Move(pointer);
    // This is checked before the normal end, so that a release over a new overlay cancels the
    // press and doesn't click.
    if (touch.phase == TouchPhase::Cancelled || IsCovered(pointer)) {
      Cancel(pointer);
    } else if (touch.phase == TouchPhase::Ended) {
      Release(pointer);
    } else {
      continue;
    }
    std::erase_if(pointers, [&](const auto& p) { return p.get() == &pointer; });
  }
  if (input.Wheel() != Vec2{}) {
    SceneObject* target = FindHandler<WheelHandler>(Topmost(input.Primary().position));
    Send(target, "OnWheel", &WheelHandler::OnWheel, input.Wheel());
  }
}

// An overlay that contains the pressed object itself doesn't cover it, so buttons in a popup work.
// Without a pressed object the answer is false; a list that has taken over the finger thus keeps
// its drag.
bool EventSystem::IsCovered(const Pointer& pointer) const {
  const Ref<SceneObject>& pressed = pointer.event.pressed;
  SceneObject* hit = pressed ? Topmost(pointer.event.position) : nullptr;
  const auto* overlay = hit ? hit->GetInParents<Overlay>() : nullptr;
  return overlay && !pressed->IsWithin(overlay->Object());
}

void EventSystem::Press(Pointer& pointer, const Touch& touch) {
  SceneObject* hit = Topmost(pointer.event.position);
  pointer.over = hit;
  // A swipe gets no target for press or click, but it can still drag and change the selection.
  if (!touch.isSwipe) {
    pointer.clicked = FindHandler<ClickHandler>(hit);
    pointer.event.pressed = FindTapped(hit);
  }
  pointer.event.dragged = FindHandler<DragHandler>(hit);

  // The finger is held only if some handler waits for what follows the press. A PointerDownHandler
  // alone is not enough.
  bool isAwaited = pointer.clicked || pointer.event.dragged || FindHandler<PointerUpHandler>(hit);
  if (isAwaited) Input::Get().Hold(pointer.event.finger);

  // The nearest Selectable decides. If it refuses, or if there is none, the current selection is
  // cleared; ancestors further up are not asked.
  SceneObject* selectable = FindHandler<Selectable>(hit);
  Select(selectable && selectable->Get<Selectable>()->CanBeSelected() ? selectable : nullptr);

  Send(pointer.event.pressed, "OnPointerDown", &PointerDownHandler::OnPointerDown, pointer.event);
  Send(pointer.event.dragged, "OnPotentialDrag", &DragHandler::OnPotentialDrag, pointer.event);
}

void EventSystem::Move(Pointer& pointer) {
  // Objects that the pointer leaves hear of it before any drag event of the same frame.
  SetOver(pointer, Topmost(pointer.event.position));
  Drag(pointer);
}

void EventSystem::Drag(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  if (!event.dragged) return;
  if (!event.isDragging) {
    // The distance is measured from the press, so slow movements add up. With a threshold of 16,
    // 15 pixels are still a tap and 16 start a drag. Once it has started, moving back doesn't end
    // it.
    if ((event.position - event.pressPosition).Length() < float(dragThreshold)) return;
    event.isDragging = true;
    // An object that handles both press and drag keeps its press, and can still be clicked after
    // the drag.
    if (event.pressed && event.pressed != event.dragged) {
      // A list has taken over the finger, so its buttons are released.
      Send(event.pressed, "OnPointerUp", &PointerUpHandler::OnPointerUp, event);
      event.pressed = nullptr;
      pointer.clicked = nullptr;
    }
    Send(event.dragged, "OnBeginDrag", &DragHandler::OnBeginDrag, event);
  }
  Send(event.dragged, "OnDrag", &DragHandler::OnDrag, event);
}

void EventSystem::Release(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  // The object under the pointer is looked up before OnPointerUp, whose handlers may change the
  // scene.
  SceneObject* clicked = FindHandler<ClickHandler>(Topmost(event.position));
  Send(event.pressed, "OnPointerUp", &PointerUpHandler::OnPointerUp, event);
  // Only the objects at the press and at the release are compared, so the finger may leave in
  // between. If OnPointerUp destroyed the object, the Ref is empty and there is no click.
  if (clicked && pointer.clicked == clicked) Send(pointer.clicked, "OnClick", &ClickHandler::OnClick, event);
  if (event.isDragging) Send(event.dragged, "OnEndDrag", &DragHandler::OnEndDrag, event);
  SetOver(pointer, nullptr);
}

// The exit event comes first, so that no handler mistakes the end for a tap.
void EventSystem::Cancel(Pointer& pointer) {
  PointerEvent& event = pointer.event;
  SetOver(pointer, nullptr);
  Send(event.pressed, "OnPointerUp", &PointerUpHandler::OnPointerUp, event);
  if (event.isDragging) Send(event.dragged, "OnEndDrag", &DragHandler::OnEndDrag, event);
}

// Walks up from the previous object and stops at the first ancestor that also contains the new
// one. From "face" in "key" in "list" to the list itself, face and key get an exit, but the list
// doesn't. With null, the whole chain up to the root gets it. The objects are collected before any
// call, since handlers may change the hierarchy.
void EventSystem::SetOver(Pointer& pointer, SceneObject* now) {
  std::vector<Ref<SceneObject>> left;
  for (SceneObject* object = pointer.over.Get(); object; object = object->Parent()) {
    if (now && now->IsWithin(*object)) break;
    left.emplace_back(object);
  }
  pointer.over = now;
  for (const Ref<SceneObject>& object : left) {
    Send(object, "OnPointerExit", &PointerExitHandler::OnPointerExit, pointer.event);
  }
}
