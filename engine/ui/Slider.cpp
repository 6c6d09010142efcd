/*
 * Turns a press into a value from 0 to 1 and places the handle and the filled part by their
 * anchors. Input passes through SetValue, which raises the event only on a change.
 */
#include "engine/ui/Slider.h"

#include "engine/ui/Canvas.h"

void Slider::SetValue(float newValue) {
  newValue = std::clamp(newValue, 0.f, 1.f);
  if (newValue == value) return;
  Show(newValue);
  onChanged.Raise(value);
}

void Slider::Show(float newValue) {
  value = std::clamp(newValue, 0.f, 1.f);
  if (handle)
    handle->SetAnchors({value, handle->GetPlacement().anchorMin.y}, {value, handle->GetPlacement().anchorMax.y});
  if (filled) filled->SetAnchors({0, 0}, {value, 1});
}

void Slider::OnPointerDown(PointerEvent& event) {
  onPressed.Raise();
  bool isOnHandle = handle && handle->Box().Contains(PixelToLocal(handle->Object(), event.position));
  // Pressed at 0.52 while the value is 0.5, grip is -0.02, and Follow adds it back, so the handle
  // doesn't jump.
  grip = isOnHandle ? value - ValueAt(event) : 0;
  if (!isOnHandle) Follow(event);
}

float Slider::ValueAt(const PointerEvent& event) const {
  Rect box = PlaceOf(Object()).Box();
  return box.width > 0 ? (PixelToLocal(Object(), event.position).x - box.x) / box.width : value;
}
