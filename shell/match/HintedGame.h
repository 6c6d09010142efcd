#pragma once

#include "shell/match/LevelControllerExt.h"
#include "shell/match/PowerButton.h"

// The base of games with hints that are counted. Who has none left can earn one with an advert.
class HintedGame : public LevelControllerExt {
 public:
  // Set in the scene.
  Ref<PowerButton> hintButton;

 protected:
  // ---- The game's own part ----

  virtual int& HintsInHand() = 0;
  virtual void GiveHint() = 0;

  // ---- For the game ----

  void GiveOrEarnHint() {
    UseOrEarn([self = Ref(this)]() -> int& { return self->HintsInHand(); }, RewardedAdReason::Hint,
              [self = Ref(this)] { self->GiveHint(); });
  }
};
