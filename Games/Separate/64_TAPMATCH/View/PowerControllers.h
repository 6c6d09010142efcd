#pragma once

#include "Games/Separate/64_TAPMATCH/View/LevelStackController.h"

namespace TapMatch {

// What a power does to the board and the tray.
class PowerController : public Component {
 public:
  Ref<LevelView> levelView;
  Ref<LevelStackController> stackController;
  SoundParameters sound;

  // Whether the power can have any effect now.
  virtual bool CanAct() const { return true; }
  // Returns false if the power did nothing, so that no use of it is charged.
  virtual bool PerformAction() = 0;
};

// The tile that came into the tray last flies back to where it lay.
class BackPowerController : public PowerController {
 public:
  bool CanAct() const override { return !levelView->level->stack.IsEmpty(); }
  bool PerformAction() override { return PerformBack(); }
  bool PerformBack();
  // A tile on its way back is neither in the tray nor on the board, so the triples don't add up meanwhile.
  bool IsReturning() const { return returningCount > 0; }
  // Called when the level is removed, even if some of its tiles are still flying back.
  void ForgetReturning() { returningCount = 0; }

 private:
  Routine ReturnCo(LevelStack::Entry entry);

  int returningCount = 0;
};

// Pulls tiles, even covered ones, into the tray until three are equal.
class CompletePowerController : public PowerController {
 public:
  Ref<BackPowerController> back;

  bool PerformAction() override { return PerformComplete(); }
  bool PerformComplete();
  // Makes room in the full tray without charging a use of the power, and continues the lost level.
  void Continue() { levelView->StartFinishableCoroutine(ContinueCo()); }

 private:
  Routine ContinueCo();
};

// Deals the icons of the board anew.
class ReshufflePowerController : public PowerController {
 public:
  Ref<BackPowerController> back;

  bool PerformAction() override { return PerformReshuffle(), true; }
  void PerformReshuffle() { levelView->StartFinishableCoroutine(ReshuffleCo()); }

 private:
  Routine ReshuffleCo();
};

}  // namespace TapMatch
