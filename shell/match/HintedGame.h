#pragma once

#include "shell/match/LevelControllerExt.h"
#include "shell/match/PowerButton.h"

// The base class of games with a limited number of hints. Players who have none left can earn one by watching an
// advert.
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
