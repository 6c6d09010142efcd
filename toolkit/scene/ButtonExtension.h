#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/ui/Button.h"

// Stands beside a plain Button: it clicks, takes no second press right after the first, and shows one of the children
// "Active" and "Inactive". Tutorials and popups can leave only some of these buttons on.
class ButtonExtension : public Component {
 public:
  Event<> OnPressed;

  Clip clickSound;
  float clickVolume = 1;
  bool allowFastClicks = false;

  // Each of these holds until its own RestoreButtons; the last one counts. Buttons without this component do not care.
  static void DisableButtons();
  // All buttons at and below the object stay on.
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
