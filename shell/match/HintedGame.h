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
    if (HintsInHand() > 0) return GiveHint();
    ShowRewardedAd([self = Ref(this)] { self->IncHintsAndGiveHint(); }, RewardedAdReason::Hint);
  }

 private:
  void IncHintsAndGiveHint() {
    hintButton->SetNumber(++HintsInHand());
    GiveHint();
  }
};
