#pragma once

#include <optional>

#include "BrenvikFramework/BButton.h"
#include "engine/ui/Graphic.h"

// A button for a power such as undo or a hint, with the number of uses left. If there are none, it shows that more can
// be earned.
class PowerButton : public Component {
 public:
  // ---- Set in the scene; everything except the button and the inactive look is optional ----

  Ref<BButton> button;
  Ref<Label> numberValue;
  // The badges for "more" and for the number.
  Ref<SceneObject> add, value;
  Ref<SceneObject> inactive;
  Ref<Label> label;
  Color inactiveLabelColor;
  // Shown for a while when a change is celebrated.
  Ref<SceneObject> powerIncreaseAnimation;

  enum class Change { Plain, Celebrated };
  void SetNumber(int number, Change change = Change::Plain);
  // Only changes the look. The button still reacts, so that it can tell the player why it does nothing.
  void SetInactive(bool on);
  // For an unlimited supply, which may be used twice by a quick double tap.
  void HideNumberAndAd();

  // Ends the celebration, which would otherwise start again each time the button is activated.
  void OnDisable() override;

 private:
  std::optional<Color> origLabelColor;
  int lastNumber = -1;
  RoutineHandle celebration;
};

// Adds a round button for help that is limited or costs watching an ad. It ignores the second tap of a double tap.
BButton& AddHelpButton(SceneObject& parent, std::string name, const Placement& placement, std::string_view icon);

// Adds a button with a badge. button->callback.onTap gets its taps. `icon` is "hint" for the picture kit/icon-hint.
PowerButton& AddPowerButton(SceneObject& parent, std::string name, const Placement& placement, std::string_view icon);
