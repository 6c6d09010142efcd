#pragma once

#include <optional>

#include "BrenvikFramework/BButton.h"
#include "foundation/Timers.h"
#include "services/TrackingExtraInfo.h"
#include "shell/match/GameView.h"
#include "shell/match/Toast.h"

// What players earn by watching an ad.
enum class RewardedAdReason { Hint, Undo, ExtraLife, Unknown, UnlockBonusCell, RemoveObjects };

// The frame that the app puts around every game. It offers games more than a plain GameView.
class GameFrame : public GameView {
 public:
  // The current view if it is a frame; null otherwise, as when a game runs in a scene of its own.
  static GameFrame* Present() { return dynamic_cast<GameFrame*>(GameView::instance.Get()); }

  Ref<BButton> pauseButton, restartButton;

  // For how many seconds a hint still counts as visible after it has started to hide. Each game that shows hints starts
  // with the default, and can change it.
  static constexpr float DEFAULT_WAIT_BEFORE_SET_NOT_SHOWING = 0.6f;
  static inline float waitBeforeSetNotShowing = DEFAULT_WAIT_BEFORE_SET_NOT_SHOWING;
  // At 2, ad breaks come twice as often as usual.
  static inline float adFrequencyMultiplier = 1;

  // ---- Hints ----

  // Returns false if the hint can't be shown now.
  virtual bool ShowToast(const std::string& message, float autoHideAfter, const ToastOptions& options) = 0;
  virtual void HideToast() = 0;
  virtual bool ToastIsShowing() const = 0;
  // Whether the hint covers a point in the world.
  virtual bool ToastCovers(Vec2 point) const = 0;
  // The time since the last hint was hidden; nothing if there was none.
  virtual std::optional<TimerExcludingAppPauses> LastHidToastTimer() const = 0;

  // ---- Questions to the player, which call back when they are answered ----

  virtual void ShowResumePopup() = 0;
  virtual void ActivateRestartButton(Action onRestartDeclined) = 0;
  // `onEarned` is called as soon as the player has earned the reward, even if the ad is still visible; `callback` when
  // the ad is gone.
  virtual void ShowRewardedAd(RewardedAdCallback callback, RewardedAdReason reason, Action onEarned) = 0;
  void ShowRewardedAd(RewardedAdCallback callback) final {
    ShowRewardedAd(std::move(callback), RewardedAdReason::Unknown, nullptr);
  }
  // The callback gets whether the player has earned another life.
  virtual void ShowGameOverExtraLifePopup(std::function<void(bool)> callbackOnCompletion) = 0;

  // ---- Events during a game ----

  // Both may unload the game and load it again. `doIfContinuing` is only called if it stays loaded.
  virtual void OnLevelComplete(Action doIfContinuing) = 0;
  virtual void ShowInterstitialMaybe(Action doIfContinuing) = 0;
  // The game has switched to another language or difficulty.
  virtual void OnLanguageChange() = 0;
  virtual void ResetStreak() = 0;
  // The word that the player has missed, for the end screen.
  virtual void SetGameOverFailWord(const std::string& word) = 0;

  // Leaves the game, whether or not the player was asked.
  virtual void OnConfirmCloseYes() = 0;

  // Sets additional information for the tracking of the current game.
  virtual void SetExtraTrackingInf(const TrackingExtraInfo& inf) = 0;

  // The height of the close button's lower edge in the world. The area for games starts there.
  virtual float CloseButtonWorldPosBottomY() const = 0;
};

// Selects the language of the words. The frame shows it for games with GameInfo::hasLanguage.
class LanguageSelector : public Component {
 public:
  virtual Language GetLanguage() = 0;
  // Called when the player has chosen another language.
  std::function<void(Language)> OnLanguageSelected;
};
