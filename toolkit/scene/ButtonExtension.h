#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/ui/Button.h"

// Extends the plain Button in the same object. It plays a click sound, ignores a second press right after the first,
// and shows one of the children "Active" and "Inactive". Tutorials and popups can disable all but some of these
// buttons.
class ButtonExtension : public Component {
 public:
  Event<> OnPressed;

  Clip clickSound;
  float clickVolume = 1;
  bool allowFastClicks = false;

  // Each call is in force until its own RestoreButtons; the last one counts. Buttons without this component are not
  // affected.
  static void DisableButtons();
  // Disables all buttons except those of the object and everything below it.
  static void WhitelistButtons(const SceneObject& object);
  static void WhitelistButton(const Button& button) { WhitelistButtons(button.Object()); }
  // Throws when nothing was disabled.
  static void RestoreButtons();

  void OnCreate() override;
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  void Press();
  void UpdateLook();

  Ref<Button> button;
  Ref<SceneObject> activeChild, inactiveChild;
  double blockedUntil = 0;
  bool previousInteractable = true;
};
