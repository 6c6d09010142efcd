#pragma once

#include "BrenvikFramework/BButton.h"
#include "Games/Separate/64_TAPMATCH/Power.h"
#include "Games/Separate/64_TAPMATCH/View/PowerControllers.h"

namespace TapMatch {

constexpr const char* POWER_BUTTON_TOOLTIP = "PowerButton_Tooltip";

// The button of a power: locked, free, with the number of its uses, or offering one more for an ad.
class PowerView : public Component {
 public:
  explicit PowerView(Power::Type type) : type(type) {}

  // ---- Set in the scene ----

  Ref<BButton> button;
  Ref<PowerController> controller;
  // One of the two is shown.
  Ref<SceneObject> availableChild, lockedChild;
  // The badges of an available power.
  Ref<SceneObject> availableFreeChild, availableValueChild, availableAddChild, availableAddNoVideoChild;
  Ref<Label> availableValueText;
  // Shows the tooltip with the level that unlocks the power.
  Ref<Animator> animator;
  // Makes the power available in every level, but never free.
  bool forceAvailable = false;

  // Whether a tutorial is presenting this power.
  bool tutorialRunning = false;

  Power& GetPower() const { return Power::FindByType(type); }
  void ButtonPressed();

  // Called at the start of each level, when the buttons are shown again.
  void OnEnable() override;
  void OnFrame() override { UpdateState(); }

 private:
  void UpdateState();
  void ShowValue(int value);
  Routine UsePowerCo();
  Routine TopUpCo();
  bool IsAvailable() const;
  bool GetButtonIsInteractable() const;
  bool CanBeEarned() const;
  LevelView& Board() const { return *controller->levelView; }

  Power::Type type;
  bool isTutorialLevel = false;
  int shownAmount = 0;
};

}  // namespace TapMatch
