#pragma once

#include <functional>
#include <optional>

#include "engine/core/Component.h"
#include "foundation/Timers.h"
#include "services/TrackingExtraInfo.h"
#include "shell/match/GameInfo.h"

// Whether the loading cover rises before a game is loaded or unloaded. It does on the way from and to the menu, but not
// directly between two games, nor if a game can't start.
enum class Cover { Rises, StaysDown };

// The frame's interface to the menu.
class GameMenu : public Component {
 public:
  // How a game has ended or is interrupted, and what the frame wants to do next.
  struct GameBreak {
    GameInfo gameInfo;
    // Whether this is a good moment to ask for a rating.
    bool triggerRateApp = false;
    bool playAgain = false;
    // Whether the game only has to end if the menu needs the screen.
    bool onlyEndIfNeeded = false;
    bool doingInGameInterstitial = false;
    // Unloads the game.
    std::function<Routine(Cover cover)> doDelayedTeardown{};
    // Continues without reloading the game; empty if that is impossible.
    std::function<void()> doIfContinuing{};

    bool didTeardown = false;
    // Unloads the game, unless that was done already.
    Routine TearDown(Cover cover);
  };

  // Called just before the cover rises, as the list of games will be shown next.
  virtual void PrefetchHome() const = 0;
  // Shows the list of games, with music.
  virtual void Home() = 0;
  virtual Routine PlayAgainCo(GameBreak gameBreak) = 0;
  // Called after the game was unloaded behind the cover.
  virtual Routine ReturnFromGameCo(bool triggerRateApp) = 0;
  virtual void AddGlobalAbSettings(TrackingExtraInfo& inf) const = 0;

  // The time since the player last earned a reward for watching an ad; nothing before the first one.
  std::optional<TimerExcludingAppPauses> rewardedAdLastShow;
  // Whether the app's own adverts are shorter than usual.
  bool FasterHouseAds = false;
};
