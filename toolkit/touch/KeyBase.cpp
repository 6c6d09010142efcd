/*
 * Passes the touches of a button on as the events of a key, with sound, vibration and a raised
 * drawing order while it is pressed. OnCreate binds press, release and tap; press raises the key
 * and release lowers it again.
 */
#include "toolkit/touch/KeyBase.h"

#include "BrenvikFramework/PlayAudio.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "foundation/Enforce.h"
#include "toolkit/scene/Haptic.h"
#include "toolkit/scene/SortingOrder.h"

void KeyBase::OnCreate() {
  auto* button = Object().Get<BButton>();
  if (!Enforce::NotNull(button, "A key without a button")) return;
  auto bind = [&](WrappedEvent<>& event, void (KeyBase::*method)()) {
    // The listener holds a Ref instead of a bare pointer, so it does nothing once the key is
    // destroyed.
    event.AddRuntimeListener([key = Ref(this), method] {
      if (key) ((*key).*method)();
    });
  };
  bind(button->callback.onPress, &KeyBase::OnButtonPress);
  bind(button->callback.onRelease, &KeyBase::OnButtonRelease);
  bind(button->callback.onTap, &KeyBase::OnButtonTap);
}

void KeyBase::SetKey(Key newKeyCode, std::string newText) {
  keyCode = newKeyCode;
  text = std::move(newText);
  auto* label = Object().GetInChildren<Label>(Search::All);
  if (Enforce::NotNull(label, "Can't find text component for key")) label->SetText(text);
}

void KeyBase::OnButtonPress() {
  Pressed(*this);
  if (keyHitSound) {
    Utils::PlayAudio(keyHitSound, {.pitch = keyHitPitch, .randomPitch = keyHitPitchRandomVariation});
  }
  keyCode == Key::Backspace ? Haptic::MediumFeedback() : Haptic::LightFeedback();
  AdjustMovedForwards(true);
}

// Is not bound in OnCreate. It matters after SetBBInteractable(false), which leaves the Button and
// the catching of touches as they are; while the key is interactable, OnButtonTap reports the tap
// instead.
void KeyBase::OnButtonClick() {
  if (!bbIsInteractable) TappedWhenDisabled(*this);
}

void KeyBase::AdjustMovedForwards(bool moveForwards) {
  // Repeated calls with the same value change nothing. The order is shifted by a relative 1, so
  // two presses before one release would otherwise leave the key one too high.
  if (std::exchange(tempMovedForwards, moveForwards) == moveForwards) return;
  Utils::AdjustSortingOrder(Object(), moveForwards ? 1 : -1);
}

void KeyBase::SetInteractable(bool interactable) {
  if (auto* button = Object().Get<Button>()) button->SetInteractable(interactable);
  SetBBInteractable(interactable);
  SetRaycastingEnabled(interactable);
}

void KeyBase::SetBBInteractable(bool interactable) {
  bbIsInteractable = interactable;
  if (auto* button = Object().Get<BButton>()) button->interactable = interactable;
}

void KeyBase::SetRaycastingEnabled(bool on) {
  if (auto* canvas = Object().Get<Canvas>()) canvas->catchesTouches = on;
}
