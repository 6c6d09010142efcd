#pragma once

#include <optional>

#include "BrenvikFramework/BButton.h"
#include "engine/ui/Graphic.h"

// A button for help such as undo or a hint, with the number of uses left. Without any it shows that there is more to be
// had.
class PowerButton : public Component {
 public:
  // ---- Set in the scene; all but the button and the inactive look may be missing ----

  Ref<BButton> button;
  Ref<Label> numberValue;
  // Badges: "more", and the one that holds the number.
  Ref<SceneObject> add, value;
  Ref<SceneObject> inactive;
  Ref<Label> label;
  Color inactiveLabelColor;
  // Shown for a while when there is more help than before.
  Ref<SceneObject> powerIncreaseAnimation;

  enum class Change { Plain, Celebrated };
  void SetNumber(int number, Change change = Change::Plain);
  // Only the look: the button still answers, so that it can say why it does nothing.
  void SetInactive(bool on);
  // For help without end, which a quick double tap may use twice.
  void HideNumberAndAd();

  // Or it would celebrate anew each time it comes back.
  void OnDisable() override;

 private:
  std::optional<Color> origLabelColor;
  int lastNumber = -1;
  RoutineHandle celebration;
};

// A round button for whatever is counted or costs an ad: the second tap of a double tap uses nothing.
BButton& AddHelpButton(SceneObject& parent, std::string name, const Placement& placement, std::string_view icon);

// One with a badge, whose taps are heard with button->callback.onTap. `icon` is one of kit/icon-*.
PowerButton& AddPowerButton(SceneObject& parent, std::string name, const Placement& placement, std::string_view icon);
