#pragma once

#include "engine/ui/EventSystem.h"
#include "engine/ui/RectPlace.h"

// Selects a value from 0 to 1 with a handle. A touch beside the handle moves it there.
class Slider final : public Component,
                     public PointerDownHandler,
                     public PointerUpHandler,
                     public DragHandler,
                     public Selectable {
 public:
  // Its centre is at the value.
  Ref<RectPlace> handle;
  // Extends from the left end to the value. Optional.
  Ref<RectPlace> filled;

  // How far an arrow key moves it.
  float keyStep = 0.1f;

  Event<float> onChanged;
  Event<> onPressed, onReleased;

  float Value() const { return value; }
  void SetValue(float newValue);
  // Sets the value without raising an event.
  void Show(float newValue);

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override { onReleased.Raise(); }
  // Ignores swipes, which have pressed nothing (see Touch::isSwipe).
  void OnDrag(PointerEvent& event) override {
    if (event.pressed) Follow(event);
  }

 private:
  float ValueAt(const PointerEvent& event) const;
  void Follow(const PointerEvent& event) { SetValue(ValueAt(event) + grip); }

  float value = 0;
  // How far the handle's centre is from the finger that grips it, as a difference in value.
  float grip = 0;
};
