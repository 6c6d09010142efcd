#pragma once

#include <string>

#include "BrenvikFramework/BButton.h"
#include "engine/input/Input.h"

// A key of the keyboard on the screen. It turns the touches of its button into events, plays a sound, makes the phone
// vibrate, and is drawn above its neighbours while it is pressed.
//
// Its object needs a BButton, and a Label below it. With a Canvas, it can also be made to ignore touches. With a Button
// whose click is bound to OnButtonClick, it also reports taps while it is disabled.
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

  // SetBBInteractable decides whether it reacts to taps, SetRaycastingEnabled whether it even catches touches, and
  // SetInteractable both.
  void SetInteractable(bool interactable);
  void SetBBInteractable(bool interactable);
  void SetRaycastingEnabled(bool on);

  void AdjustMovedForwards(bool moveForwards);
  // Removes the marks that a game has put on it.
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
