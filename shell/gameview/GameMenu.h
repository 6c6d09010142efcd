#pragma once

#include <functional>
#include <optional>

#include "engine/core/Component.h"
#include "foundation/Timers.h"
#include "services/TrackingExtraInfo.h"
#include "shell/match/GameInfo.h"

// Whether the cover rises before a game comes or goes: over the menu it does, and between two games it stays down.
enum class Cover { Rises, StaysDown };

// What the game frame asks of the menu that opened it.
class GameMenu : public Component {
 public:
  // How a game has ended, or pauses, and what the frame wants to do next.
  struct GameBreak {
    GameInfo gameInfo;
    // A good moment to ask for a rating.
    bool triggerRateApp = false;
    bool playAgain = false;
    // The game only has to go if the menu needs the screen.
    bool onlyEndIfNeeded = false;
    bool doingInGameInterstitial = false;
    // Takes the game down.
    std::function<Routine(Cover cover)> doDelayedTeardown{};
    // How the game goes on in place; empty when it can't.
    std::function<void()> doIfContinuing{};

    bool didTeardown = false;
    // Only once.
    Routine TearDown(Cover cover);
  };

  // The cover rises, and the list of games comes next.
  virtual void PrefetchHome() const = 0;
  // Shows the list of games, with music.
  virtual void Home() = 0;
  virtual Routine PlayAgainCo(GameBreak gameBreak) = 0;
  // After the game was taken down behind the cover.
  virtual Routine ReturnFromGameCo(bool triggerRateApp) = 0;
  virtual void AddGlobalAbSettings(TrackingExtraInfo& inf) const = 0;

  // Runs since the player was last rewarded for watching an ad; nothing before the first.
  std::optional<TimerExcludingAppPauses> rewardedAdLastShow;
  // The app's own adverts can be closed after a few seconds.
  bool FasterHouseAds = false;
};
