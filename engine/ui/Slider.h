#pragma once

#include "engine/ui/EventSystem.h"
#include "engine/ui/RectPlace.h"

// Chooses a value from 0 to 1 by a handle on its rectangle; a touch beside the handle brings it there.
class Slider final : public Component,
                     public PointerDownHandler,
                     public PointerUpHandler,
                     public DragHandler,
                     public Selectable {
 public:
  // Its middle stands at the value.
  Ref<RectPlace> handle;
  // Reaches from the left end to the value; may be missing.
  Ref<RectPlace> filled;

  // How far an arrow key moves it.
  float keyStep = 0.1f;

  Event<float> onChanged;
  Event<> onPressed, onReleased;

  float Value() const { return value; }
  void SetValue(float newValue);
  // Without telling anybody.
  void Show(float newValue);

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override { onReleased.Raise(); }
  // Only a finger that has pressed it moves it: one that was held back until it slipped does not.
  void OnDrag(PointerEvent& event) override {
    if (event.pressed) Follow(event);
  }

 private:
  float ValueAt(const PointerEvent& event) const;
  void Follow(const PointerEvent& event) { SetValue(ValueAt(event) + grip); }

  float value = 0;
  // From where the finger holds the handle to its middle.
  float grip = 0;
};
