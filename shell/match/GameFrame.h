#pragma once

#include <optional>

#include "BrenvikFramework/BButton.h"
#include "foundation/Timers.h"
#include "services/TrackingExtraInfo.h"
#include "shell/match/GameView.h"
#include "shell/match/Toast.h"

// What a player gets for watching an ad.
enum class RewardedAdReason { Hint, Undo, ExtraLife, Unknown, UnlockBonusCell, RemoveObjects };

// The frame that the app puts around every game: what games ask of it beyond what any game view does.
class GameFrame : public GameView {
 public:
  // The present view as a frame; none while a game runs in a scene of its own.
  static GameFrame* Present() { return dynamic_cast<GameFrame*>(GameView::instance.Get()); }

  Ref<BButton> pauseButton, restartButton;

  // How many seconds a hint still counts as showing after it began to hide. Every game begins with this value.
  static constexpr float DEFAULT_WAIT_BEFORE_SET_NOT_SHOWING = 0.6f;
  static inline float waitBeforeSetNotShowing = DEFAULT_WAIT_BEFORE_SET_NOT_SHOWING;
  // Ad breaks come so many times as often.
  static inline float adFrequencyMultiplier = 1;

  // ---- Hints ----

  // False when the bubble can't take it now.
  virtual bool ShowToast(const std::string& message, float autoHideAfter, const ToastOptions& options) = 0;
  virtual void HideToast() = 0;
  virtual bool ToastIsShowing() const = 0;
  // Whether a point of the world lies under the bubble.
  virtual bool ToastCovers(Vec2 point) const = 0;
  // Runs since a hint was hidden; nothing before the first.
  virtual std::optional<TimerExcludingAppPauses> LastHidToastTimer() const = 0;

  // ---- Questions to the player. What goes on afterwards is called back. ----

  virtual void ShowResumePopup() = 0;
  virtual void ActivateRestartButton(Action onRestartDeclined) = 0;
  // `onEarned` runs as soon as the reward is the player's, though the ad may still be seen; `callback` when it is gone.
  virtual void ShowRewardedAd(RewardedAdCallback callback, RewardedAdReason reason, Action onEarned) = 0;
  void ShowRewardedAd(RewardedAdCallback callback) final {
    ShowRewardedAd(std::move(callback), RewardedAdReason::Unknown, nullptr);
  }
  // True when the player has earned another life.
  virtual void ShowGameOverExtraLifePopup(std::function<void(bool)> callbackOnCompletion) = 0;

  // ---- Turns in the course of a game ----

  // Both may take the game away and load it again; only when it stays, `doIfContinuing` is called.
  virtual void OnLevelComplete(Action doIfContinuing) = 0;
  virtual void ShowInterstitialMaybe(Action doIfContinuing) = 0;
  // The game now plays in another language or difficulty.
  virtual void OnLanguageChange() = 0;
  virtual void ResetStreak() = 0;
  // The word that the player has missed, for the end screen.
  virtual void SetGameOverFailWord(const std::string& word) = 0;

  // Leaves the game, whether the player was asked or not.
  virtual void OnConfirmCloseYes() = 0;

  // Added to what is reported of the running game.
  virtual void SetExtraTrackingInf(const TrackingExtraInfo& inf) = 0;

  // In the world, for boards that line up with it.
  virtual float CloseButtonWorldPosBottomY() const = 0;
};

// The selector of the words' language, which stands in the frame while a game has one.
class LanguageSelector : public Component {
 public:
  virtual Language GetLanguage() = 0;
  // Called when the player has chosen another one.
  std::function<void(Language)> OnLanguageSelected;
};
