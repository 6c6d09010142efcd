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

// The parts of the shell that can each keep the player from tapping the board. Games use 1 to 19 for their own reasons.
enum class CanTapIndex {
  RestartPopupShowing = 20,
  CloseConfirmationPopupShowing,
  ResumePopupShowing,
  ConsideringShowingResumePopup,
  OnLevelComplete,
  RewardedAdShowing,
  ExtraLifePopupShowing,
};

// The base of the games that use all of the frame: hints, rewarded ads, levels, languages, restarts and resumed games.
//
// Games override what stands under "The game's own part". Who overrides OnCreate, OnFirstFrame or Initialize calls the
// base first; who overrides OnDestroy calls it last.
class LevelControllerExt : public LevelController {
 public:
  // ---- Set in the scene; the first two are looked for in the frame otherwise ----

  Ref<LanguageSelector> languageSelect;
  Ref<GameLevel> gameLevel;
  Ref<BButton> restartButton;
  // Hints stand above this rectangle or point, for games that need the lower part of the screen.
  Ref<SceneObject> toastsAbove;
  // Set by games that take no move while a hint is up: a tap takes it away at once. Only a touch that was still meant
  // for the game does not.
  bool hintsHoldTheGame = false;
  // Runs without the app around it.
  bool insideTestScene = false;
  // A difficulty that the game always plays.
  std::optional<Difficulty> _forceDifficulty;

  // The language now chosen, and the one whose words the game has loaded, which the game sets.
  Language language = Language::English;
  Language languageLoaded = Language::English;

  // ---- The game's own part ----

  // The game is being left: save or clean up.
  virtual void GameIsAboutToExit() {}
  // The app is put aside and may not come back: save.
  virtual void GameIsAboutToPause() {}
  // Adds what is worth knowing of this game.
  virtual void FillTrackingInf([[maybe_unused]] TrackingExtraInfo& inf) {}
  // Whether it can begin anew in place, and whether it can do so at this moment.
  virtual bool CanRestart() { return false; }
  virtual bool CanRestartRightNow() { return true; }
  virtual void Restart();
  // The player goes on with the game that was loaded.
  virtual void OnResumeYes() { timeSinceStartOfGame.Reset(); }
  // In pixels of the screen.
  virtual void OnBannerHeightChanged([[maybe_unused]] float height) {}

  // ---- Taps: allowed while nothing blocks them ----

  void SetCanTap(bool on) override { SetCanTapForIndex(0, on); }
  void SetCanTapForIndex(int index, bool on);
  void UpdateCanTap(CanTapIndex index, bool on) { SetCanTapForIndex(int(index), on); }

  // ---- The score of a game for one ----

  static std::int64_t GetScore() { return GetPlayerScore(Player::RED); }
  static double GetScoreAsDouble() { return GetPlayerScoreAsDouble(Player::RED); }
  // Never ends the game.
  void SetScore(double score);
  enum class WhenReached { GoOn, EndGame };
  void IncreaseScore(double pointsToAdd, WhenReached whenReached = WhenReached::GoOn);

  // ---- The end. After the game was left, these do nothing. ----

  void GameOverSuccess(float delay = 0) {
    if (!IsShutDown("GameOverSuccess")) GameFinishedSingle(GameFinishedState::SINGLE_WIN, delay);
  }
  // For games that celebrate before they call one of these: the result counts from here on, whatever comes, and the
  // player can't leave any more.
  void BookResult(GameFinishedState state);
  // `word` is what the player did not find.
  void GameOverFail(float delay = 0, const std::string& word = "");
  void ResetStreak();
  // Lets the frame ask for a rating or show an ad. That may load the game again, so save the next level before.
  void OnLevelComplete(std::function<void()> doIfContinuing, float delayForResumingCanTap);
  // Calls back with whether the player has earned another life.
  void ShowExtraLifePopup(std::function<void(bool)> callbackOnCompletion);

  // ---- Ads ----

  struct AfterRewardedAd {
    // At once, though the ad may still be seen: puts what was earned into the player's stock. It is saved then, so only
    // its use can still be missed.
    std::function<void()> onEarned{};
    // Game time that the player gets to see the game again.
    float callbackDelay = 0.65f;
    std::function<void()> callbackOnFail{};
  };
  void ShowRewardedAd(std::function<void()> callbackOnSuccess, RewardedAdReason reason, const AfterRewardedAd& after);
  void ShowRewardedAd(std::function<void()> callbackOnSuccess, RewardedAdReason reason) {
    ShowRewardedAd(std::move(callbackOnSuccess), reason, AfterRewardedAd());
  }
  // Help of which the player has a stock, such as an undo: uses one, or offers an ad for one more. `use` takes it from
  // the stock, and may run when a new game has begun.
  void UseOrEarn(const std::function<int&()>& stock, RewardedAdReason reason, std::function<void()> use,
                 std::function<void()> callbackOnFail = nullptr);
  // Called in every frame by games without an end of their own: offers the frame an ad break when the player rests.
  void ShowInterstitialMaybe(bool meetsPreconditions);
  static void ShowBannerAd();
  void OnBannerHeight(float height) { OnBannerHeightChanged(height); }

  // ---- Hints. Make them after this class's first frame. ----

  std::shared_ptr<Toast> CreateToast(std::string key, std::string message, const Toast::Bubble& bubble);
  std::shared_ptr<SmartToast> CreateSmartToast(std::string key, std::string message, const Toast::Bubble& bubble);
  static void HideToast();
  static bool ToastIsShowing();
  // Whether a hint hides this point of the world.
  static bool ToastCovers(Vec2 point);
  // Runs since a hint was hidden; nothing before the first.
  static std::optional<TimerExcludingAppPauses> TimeSinceLastHidToast();
  // A tap on the frame made sense, too.
  void OnValidTopBarTap();
  const std::string& LastShownToastKey() const { return lastShownToastKey; }

  // ---- Variants, statistics, tracking ----

  void InitAbSettings(const AbSettings::Ranges& ranges);
  // Nothing while the setting has no variant.
  std::optional<int> TryGetAbSetting(int index) const { return AbSettings::TryGetAbSetting(abSettings.get(), index); }
  AbSettings* GetAbSettings() const { return abSettings.get(); }
  // Puts these lines on top of the game's statistics.
  void ReportStatistics(const std::vector<Statistic>& statistics) const;
  // Collects what is worth knowing and gives it to the frame.
  void FillTrackingInf();

  // ---- Restart, pause, resume ----

  void DoRestart();
  void ActivateRestartButton(std::function<void()> onRestartDeclined = nullptr);
  void ActivatePauseButton(std::function<void()> onTap);
  // To be called when a game was loaded: when it has begun, the player is asked whether to go on with it.
  void OnDidLoad();
  // The frame takes the game down.
  void OnClosingGame() { DoShutdown(); }
  // It could not begin, so it has nothing to save.
  void Abandon() { shutDown = true; }
  bool didShutdown() const { return shutDown; }
  bool didStart() const { return started; }

  // ---- Language and difficulty ----

  bool LanguageChanged() const { return language != languageLoaded; }
  // Takes over the forced difficulty; true when that changed something.
  bool CheckForDifficultyChange();
  // Reads what belongs to a language that was chosen. When that fails, the present one stays.
  void LoadChosenLanguage(const std::function<void()>& load);
  // The same for both; then the frame begins to count anew.
  bool CheckForDifficultyOrLanguageChange();

  // ---- Small helpers ----

  void UpdateLevel(int newLevel);
  // In the world; games line their boards up with it, in OnAfterFrame: before that it may still stand where it was in a
  // window of another size.
  static float CloseButtonWorldPosBottomY();
  void PlayAudio(const Clip& clip, const PlayOptions& options = {}, float delay = 0);
  static void PlayAudio(std::span<const Clip> clips, const PlayOptions& options = {});
  // Game time; 0 is the next frame if not at once. Dropped when the game is taken down.
  using IfNoDelay = Utils::IfNoDelay;
  RoutineHandle DoAfterDelay(float seconds, std::function<void()> callback,
                             IfNoDelay ifNoDelay = IfNoDelay::WaitForNextFrame) {
    return Utils::DoAfterDelay(*this, seconds, std::move(callback), ifNoDelay);
  }
  // Reads better with a callback that has a name.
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
