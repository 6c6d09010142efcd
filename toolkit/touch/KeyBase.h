#pragma once

#include <string>

#include "BrenvikFramework/BButton.h"
#include "engine/input/Input.h"

// A key of a keyboard or a letter wheel: turns the touches of its button into callbacks, sounds and is felt, and stands
// above its neighbours while it is pressed.
//
// Its object has a BButton, and below it a Label. With a Canvas of its own it can be closed to touches, and with a
// Button whose click is bound to OnButtonClick it tells of taps that it did not take.
class KeyBase : public Component {
 public:
  using Callback = std::function<void(KeyBase&)>;

  Event<KeyBase&> Pressed, Tapped, TappedWhenDisabled;

  Clip keyHitSound;
  float keyHitPitch = 1;
  float keyHitPitchRandomVariation = 0;

  // A letter's own key, or Key::Backspace.
  Key KeyCode() const { return keyCode; }
  // The capital letter, or "" for backspace.
  const std::string& Text() const { return text; }
  void SetKey(Key newKeyCode, std::string newText);

  // Whether it takes taps, and whether it even catches touches.
  void SetInteractable(bool interactable);
  void SetBBInteractable(bool interactable);
  void SetRaycastingEnabled(bool on);

  void AdjustMovedForwards(bool moveForwards);
  // Takes away what a game has marked on it.
  virtual void ResetState() {}

  void OnButtonPress();
  void OnButtonRelease() { AdjustMovedForwards(false); }
  void OnButtonTap() { Tapped(*this); }
  void OnButtonClick();

  void OnCreate() override;

 private:
  Key keyCode{};
  std::string text;
  bool bbIsInteractable = true;
  bool tempMovedForwards = false;
};
