/*
 * Shows the state of a button as the tint of its graphic. The setters change one part of the state
 * and call ShowState, which picks a colour from the whole state and either sets it at once or
 * starts a new Fade.
 */
#include "engine/ui/Button.h"

void Button::SetInteractable(bool on) {
  if (on == interactable) return;
  interactable = on;
  ShowState(colors.fadeSeconds);
}

void Button::SetColors(const ButtonColors& newColors) {
  colors = newColors;
  ShowState(0);
}

void Button::OnClick(PointerEvent&) {
  if (interactable) onClick.Raise();
}

void Button::SetPressed(bool on) {
  if (on == *pressed) return;
  *pressed = on;
  ShowState(colors.fadeSeconds);
}

void Button::ShowState(float seconds) {
  auto* graphic = Object().Get<Graphic>();
  if (!graphic) return;
  bool isSelected = EventSystem::Get().Selected() == &Object();
  Color color = !interactable ? colors.disabled
                : *pressed    ? colors.pressed
                : isSelected  ? colors.selected
                              : colors.normal;
  // An earlier fade would otherwise keep overwriting the new tint.
  fading.Stop();
  if (seconds > 0 && Object().IsActive()) {
    fading = Start(Fade(*graphic, color, seconds));
  } else {
    graphic->tint = color;
  }
}

Routine Button::Fade(Ref<Graphic> graphic, Color to, float seconds) {
  Color from = graphic->tint;
  float progress = 0;
  while (progress < 1) {
    co_await NextFrame();
    // The graphic may have been destroyed while the routine waited for the frame.
    if (!graphic) co_return;
    progress = std::min(progress + Clock::Get().UnscaledDeltaTime() / seconds, 1.f);
    graphic->tint = Lerp(from, to, progress);
  }
}
