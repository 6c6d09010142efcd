#pragma once

#include "foundation/Difficulty.h"
#include "shell/gameview/GameMenu.h"
#include "shell/match/AbSettings.h"

// The menu. It shows the list of games, passes the chosen game to the frame, and returns to the list or starts the next
// game when one has ended.
class MainView : public GameMenu {
 public:
  static inline Ref<MainView> instance;

  // Called once, when the list of games is ready.
  void Initialize();
  void PrefetchHome() const override;
  void Home() override;
  // Like Home, but after a game: also lowers the cover.
  void GoHome();
  void OpenSettings();

  // Does nothing if another game is loaded, or about to be.
  void StartGame(const GameInfo& gameInfo, Difficulty difficulty);
  Routine StartGameCo(GameInfo gameInfo, Difficulty difficulty, Cover cover, bool justShowedInGameInterstitial = false);

  Routine PlayAgainCo(GameBreak gameBreak) override;
  Routine ReturnFromGameCo(bool triggerRateApp) override;
  // Shows an ad if it is time for one and one is ready. `doTeardown`, if given, runs just before.
  Routine ShowAdCoroutine(std::function<Routine()> doTeardown = nullptr, bool doingInGameInterstitial = false);

  // The difficulty for games for which the player has never chosen one.
  Difficulty GetDefaultDifficultySetting() const;
  void AddGlobalAbSettings(TrackingExtraInfo& inf) const override;

  void OnCreate() override;
  void OnPause(bool paused) override;

 private:
  static bool CheckIfWantToRateApp(bool triggerRateApp);

  double SecondsUntilNextAd(bool doingInGameInterstitial) const;
  Routine ShowInterstitialCo();

  Transient<std::shared_ptr<AbSettings>> abSettings;
  // Before the first ad, this is the start of the menu.
  UtcTime adLastShownAt = Clock::Get().UtcNow();
  bool shownAnyAd = false;
  // Whether the next game is decided, but not yet being loaded.
  bool isStartingGame = false;
};
