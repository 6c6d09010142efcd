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
  Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
  Rect box = PlaceOf(Object()).Box();
  if (box.width > 0) SetValue((PixelToLocal(Object(), event.position).x - box.x) / box.width);
}
