#pragma once

#include "foundation/Difficulty.h"
#include "shell/gameview/GameMenu.h"
#include "shell/match/AbSettings.h"

// The menu: shows the list of games, hands a chosen game to the game frame, and takes the app back to the list or into
// the next game when one has ended.
class MainView : public GameMenu {
 public:
  static inline Ref<MainView> instance;

  // Once, when the list of games is there.
  void Initialize();
  void PrefetchHome() const override;
  void Home() override;
  // The same for who comes from a game, behind the cover.
  void GoHome();
  void OpenSettings();

  // Refused while another game is there.
  void StartGame(const GameInfo& gameInfo, Difficulty difficulty);
  Routine StartGameCo(GameInfo gameInfo, Difficulty difficulty, Cover cover, bool justShowedInGameInterstitial = false);

  Routine PlayAgainCo(GameBreak gameBreak) override;
  Routine ReturnFromGameCo(bool triggerRateApp) override;
  // Shows an ad if it is time for one and one is ready; just before, `doTeardown` runs, if there is one.
  Routine ShowAdCoroutine(std::function<Routine()> doTeardown = nullptr, bool doingInGameInterstitial = false);

  // For games that were never played.
  Difficulty GetDefaultDifficultySetting() const;
  void AddGlobalAbSettings(TrackingExtraInfo& inf) const override;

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
  // A game is being loaded, or will be as soon as the screen is free.
  bool isStartingGame = false;
};
