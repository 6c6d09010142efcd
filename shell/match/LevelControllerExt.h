#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "BrenvikFramework/GameLevel.h"
#include "BrenvikFramework/PlayAudio.h"
#include "foundation/BitArray64.h"
#include "foundation/DebugOptions.h"
#include "foundation/Statistics.h"
#include "foundation/Waiting.h"
#include "shell/match/AbSettings.h"
#include "shell/match/GameFrame.h"
#include "shell/match/LevelController.h"
#include "shell/match/SmartToast.h"
#include "shell/match/UserActiveChecker.h"

// The shell's reasons to keep the player from tapping the board. Games can use 1 to 19 for reasons of their own.
enum class CanTapIndex {
  RestartPopupShowing = 20,
  CloseConfirmationPopupShowing,
  ResumePopupShowing,
  ConsideringShowingResumePopup,
  OnLevelComplete,
  RewardedAdShowing,
  ExtraLifePopupShowing,
};

// The base class of games that use all of the frame: hints, rewarded ads, levels, languages, restarts and resuming.
//
// Games override the methods under "The game's own part". Overrides of OnCreate, OnFirstFrame and Initialize must call
// the base class first, those of OnDestroy last.
class LevelControllerExt : public LevelController {
 public:
  // ---- Set in the scene; if missing, the first two are taken from the frame ----

  Ref<LanguageSelector> languageSelect;
  Ref<GameLevel> gameLevel;
  Ref<BButton> restartButton;
  // Hints are shown above this rectangle or point, for games that need the lower part of the screen.
  Ref<SceneObject> toastsAbove;
  // Set this if the game accepts no moves while a hint is visible. Taps then hide the hint, except in its first third
  // of a second, when they were still meant for the game.
  bool hintsHoldTheGame = false;
  // Whether it runs without the app around it.
  bool insideTestScene = false;
  // If set, the game always uses this difficulty.
  std::optional<Difficulty> _forceDifficulty;

  // The chosen language, and the one whose words are loaded, which is set by the game.
  Language language = Language::English;
  Language languageLoaded = Language::English;

  // ---- The game's own part ----

  // The game is being left: save or clean up.
  virtual void GameIsAboutToExit() {}
  // Save: the app is being paused and may never be resumed, or the player has just earned a reward.
  virtual void GameIsAboutToPause() {}
  // Adds information about this game to the tracking.
  virtual void FillTrackingInf([[maybe_unused]] TrackingExtraInfo& inf) {}
  // Whether it can start over without being loaded again, and whether it can do so right now.
  virtual bool CanRestart() { return false; }
  virtual bool CanRestartRightNow() { return true; }
  virtual void Restart();
  // The player resumes the saved game.
  virtual void OnResumeYes() { timeSinceStartOfGame.Reset(); }
  // In pixels of the screen.
  virtual void OnBannerHeightChanged([[maybe_unused]] float height) {}

  // ---- Taps, which are allowed as long as there is no reason to block them ----

  void SetCanTap(bool on) override { SetCanTapForIndex(0, on); }
  void SetCanTapForIndex(int index, bool on);
  void UpdateCanTap(CanTapIndex index, bool on) { SetCanTapForIndex(int(index), on); }

  // ---- The score of a single-player game ----

  static std::int64_t GetScore() { return GetPlayerScore(Player::RED); }
  static double GetScoreAsDouble() { return GetPlayerScoreAsDouble(Player::RED); }
  // Never ends the game.
  void SetScore(double score);
  enum class WhenReached { GoOn, EndGame };
  void IncreaseScore(double pointsToAdd, WhenReached whenReached = WhenReached::GoOn);

  // ---- The end. Except for ResetStreak, these do nothing after the player has left the game. ----

  void GameOverSuccess(float delay = 0) {
    if (!IsShutDown("GameOverSuccess")) GameFinishedSingle(GameFinishedState::SINGLE_WIN, delay);
  }
  // For games that celebrate before they call GameOverSuccess or GameOverFail. From now on the result counts, whatever
  // happens, and the player can't leave any more.
  void BookResult(GameFinishedState state);
  // `word` is the word that the player didn't find.
  void GameOverFail(float delay = 0, const std::string& word = "");
  void ResetStreak();
  // Lets the frame ask for a rating or show an ad. This may reload the game, so save the next level first.
  void OnLevelComplete(std::function<void()> doIfContinuing, float delayForResumingCanTap);
  // The callback gets whether the player has earned another life.
  void ShowExtraLifePopup(std::function<void(bool)> callbackOnCompletion);

  // ---- Ads ----

  struct AfterRewardedAd {
    // Called as soon as the player has earned the reward, even if the ad is still visible, to add it to the player's
    // supply. The game is then saved, so that the reward can't be lost.
    std::function<void()> onEarned{};
    // The seconds of game time in which the player sees the game again before the callback.
    float callbackDelay = 0.65f;
    std::function<void()> callbackOnFail{};
  };
  void ShowRewardedAd(std::function<void()> callbackOnSuccess, RewardedAdReason reason, const AfterRewardedAd& after);
  void ShowRewardedAd(std::function<void()> callbackOnSuccess, RewardedAdReason reason) {
    ShowRewardedAd(std::move(callbackOnSuccess), reason, AfterRewardedAd());
  }
  // Uses a power of which the player has a supply, such as undo. If there is none left, it offers an ad for one more.
  // `use` must take it from the supply, and may be called after a new game has started.
  void UseOrEarn(const std::function<int&()>& stock, RewardedAdReason reason, std::function<void()> use,
                 std::function<void()> callbackOnFail = nullptr);
  // For games that never end: call this in every frame. When the player rests, it suggests an ad break to the frame.
  void ShowInterstitialMaybe(bool meetsPreconditions);
  static void ShowBannerAd();
  void OnBannerHeight(float height) { OnBannerHeightChanged(height); }

  // ---- Hints. Create them after this class's OnFirstFrame. ----

  std::shared_ptr<Toast> CreateToast(std::string key, std::string message, const Toast::Bubble& bubble);
  std::shared_ptr<SmartToast> CreateSmartToast(std::string key, std::string message, const Toast::Bubble& bubble);
  static void HideToast();
  static bool ToastIsShowing();
  // Whether a hint covers this point in the world.
  static bool ToastCovers(Vec2 point);
  // The time since the last hint was hidden; nothing if there was none.
  static std::optional<TimerExcludingAppPauses> TimeSinceLastHidToast();
  // A tap on the frame also counts as a correct input.
  void OnValidTopBarTap();
  const std::string& LastShownToastKey() const { return lastShownToastKey; }

  // ---- Variants, statistics, tracking ----

  void InitAbSettings(const AbSettings::Ranges& ranges);
  // Nothing if the setting has no variant.
  std::optional<int> TryGetAbSetting(int index) const { return AbSettings::TryGetAbSetting(abSettings.get(), index); }
  AbSettings* GetAbSettings() const { return abSettings.get(); }
  // Adds these lines at the top of the game's statistics.
  void ReportStatistics(const std::vector<Statistic>& statistics) const;
  // Collects the game's information for the tracking and passes it to the frame.
  void FillTrackingInf();

  // ---- Restart, pause, resume ----

  void DoRestart();
  void ActivateRestartButton(std::function<void()> onRestartDeclined = nullptr);
  void ActivatePauseButton(std::function<void()> onTap);
  // Call this when a saved game has been loaded. Unless the game is untouched, the player is asked whether to resume
  // it. After an ad that interrupted the game, it is resumed without a question.
  void OnDidLoad();
  // Called by the frame before it unloads the game.
  void OnClosingGame() { DoShutdown(); }
  // The game could not start, so it has nothing to save.
  void Abandon() { shutDown = true; }
  bool didShutdown() const { return shutDown; }
  bool didStart() const { return started; }

  // ---- Language and difficulty ----

  bool LanguageChanged() const { return language != languageLoaded; }
  // Applies the forced difficulty. Returns whether that changed anything.
  bool CheckForDifficultyChange();
  // Loads the data for the chosen language. If that fails, the current language stays.
  void LoadChosenLanguage(const std::function<void()>& load);
  // Applies the forced difficulty, and returns whether the difficulty or the language has changed. If so, the frame
  // tracks a new game, and shows the bests and the streak for the new language.
  bool CheckForDifficultyOrLanguageChange();

  // ---- Small helpers ----

  void UpdateLevel(int newLevel);
  // The height of the close button's lower edge in the world. Boards are best aligned with it in OnAfterFrame, as
  // before that the button may still have its position for the previous window size.
  static float CloseButtonWorldPosBottomY();
  void PlayAudio(const Clip& clip, const PlayOptions& options = {}, float delay = 0);
  static void PlayAudio(std::span<const Clip> clips, const PlayOptions& options = {});
  // In game time; 0 means the next frame, or at once if requested. Cancelled when the game is unloaded.
  using IfNoDelay = Utils::IfNoDelay;
  RoutineHandle DoAfterDelay(float seconds, std::function<void()> callback,
                             IfNoDelay ifNoDelay = IfNoDelay::WaitForNextFrame) {
    return Utils::DoAfterDelay(*this, seconds, std::move(callback), ifNoDelay);
  }
  // This order of parameters reads better with a named callback.
  RoutineHandle DoAfterDelay(std::function<void()> callback, float seconds,
                             IfNoDelay ifNoDelay = IfNoDelay::WaitForNextFrame) {
    return DoAfterDelay(seconds, std::move(callback), ifNoDelay);
  }

  void OnCreate() override;
  void OnFirstFrame() override;
  void OnQuit() override { DoShutdown(); }
  void OnDestroy() override;

 protected:
  bool PrepareToFinish(const char* operation) override;

  int numRewardedAds = 0;
  TimerExcludingAppPauses timeSinceStartOfGame;
  DebugOptions debugOptions;

 private:
  bool IsShutDown(const char* operation) const;
  bool ShowToast(const std::string& key, const std::string& message, float autoHideAfter, const ToastOptions& options);
  void FindLanguageAndLevel();
  bool IsTimeForAdBreak(const GameFrame& frame) const;
  void DoShutdown();

  BitArray64 cantTapArr;
  Ref<BButton> pauseButton;
  std::string lastShownToastKey;
  std::optional<TimerExcludingAppPauses> lastCheckedForInterstitialTimer;
  UserActiveChecker userActiveChecker;

  bool started = false;
  bool shutDown = false;
  std::shared_ptr<ToastModel> toastModel;
  std::shared_ptr<AbSettings> abSettings;
  std::vector<std::shared_ptr<SmartToast>> allSmartToasts;
};
