#pragma once

#include "foundation/Difficulty.h"
#include "shell/gameview/GameInfo.h"
#include "shell/match/AbSettings.h"

// The menu: shows the list of games, hands a chosen game to the game frame, and takes the app back to the list or into
// the next game when one has ended.
class MainView : public Component {
 public:
  static inline Ref<MainView> instance;

  // Once, when the list of games is there.
  void Initialize();
  // Shows the list of games, with music.
  void Home();
  // The same for who comes from a game, behind the cover.
  void GoHome();
  void OpenSettings();

  void StartGame(const GameInfo& gameInfo);
  // `wentHome`: the menu is seen, so the cover must rise first.
  Routine StartGameCo(GameInfo gameInfo, bool wentHome, bool justShowedInGameInterstitial);

  // How a game has ended, or pauses, and what the game frame wants to do next.
  struct GameBreak {
    GameInfo gameInfo;
    // A good moment to ask for a rating.
    bool triggerRateApp = false;
    // The game only has to go if the menu needs the screen.
    bool onlyEndIfNeeded = false;
    bool doingInGameInterstitial = false;
    // Takes the game down; with true the cover rises first.
    std::function<Routine(bool goHome)> doDelayedTeardown{};
    // How the game goes on in place; empty when it can't.
    std::function<void()> doIfContinuing{};

    bool didTeardown = false;
    // Only once.
    Routine TearDown(bool goHome);
  };
  Routine PlayAgainCo(GameBreak gameBreak);
  // After the game was taken down behind the cover.
  Routine ReturnFromGameCo(bool triggerRateApp);
  // Shows an ad if it is time for one and one is ready; just before, `doTeardown` runs, if there is one.
  Routine ShowAdCoroutine(std::function<Routine()> doTeardown, bool doingInGameInterstitial);

  // The app's own adverts can be closed after a few seconds.
  bool FasterHouseAds = false;

  // For games that were never played.
  Difficulty GetDefaultDifficultySetting() const;
  void AddGlobalAbSettings(TrackingExtraInfo& inf) const;

  void OnCreate() override;
  void OnPause(bool paused) override;

 private:
  static bool CheckIfWantToRateApp(bool triggerRateApp);

  double SecondsUntilNextAd(bool doingInGameInterstitial) const;
  Routine ShowInterstitialCo();

  Transient<std::shared_ptr<AbSettings>> abSettings;
  // The first ad waits from the start of the menu.
  UtcTime adLastShownAt = Clock::Get().UtcNow();
  bool shownAnyAd = false;
};
