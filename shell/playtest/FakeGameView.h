/*
 * Stands in for the frame around a game, without screens, ads or waiting. Callbacks that it runs
 * are called before the method returns, so a game must cope with being called back in the middle
 * of its own call. The test sets the answers beforehand and reads the recorded results afterwards.
 */
#pragma once

#include <utility>
#include <vector>

#include "engine/base/EnumNames.h"
#include "shell/match/GameFrame.h"

// A fake frame for tests of games. It records the important calls, and gives the answers that the test has set.
//
//   auto& frame = World::Get().AddObject("frame").Add<FakeGameView>();
//   frame.difficulty = Difficulty::Hard;
//   ... add the game, run frames, play ...
//   EXPECT_EQ(frame.ended, GameFinishedState::SINGLE_WIN);
class FakeGameView : public GameFrame {
 public:
  FakeGameView() { playingAgainstBot = true; }

  // ---- Answers ----

  std::string id = "game";
  // Independent of rewardedAdsAreReady: ShowRewardedAd doesn't look at whether an ad is ready.
  bool rewardedAdsSucceed = true;
  bool rewardedAdsAreReady = true;
  bool givesExtraLife = true;
  // If false, it behaves like a frame that reloads the game.
  bool continuesAfterLevels = true;
  bool acceptsToasts = true;
  // Empty until a visible toast has been hidden for the first time.
  std::optional<TimerExcludingAppPauses> sinceToastWasHidden;

  // ---- Recorded calls ----

  // "ChangeTurn BLUE", "ShowRewardedAd Hint", ...
  std::vector<std::string> calls;
  // Empty as long as no single player ending was reported. A later ending replaces an earlier one.
  std::optional<GameFinishedState> ended;
  bool hasEndedForTwo = false;
  bool closeButtonIsShown = false;
  std::string toast, failWord;
  TrackingExtraInfo trackingInf;
  // Only kept here and not run, so a test must call it to play a player who declines.
  Action onRestartDeclined;

  std::string gameId() const override { return id; }
  Player GetNextPlayerInTurnCycle(Player player) const override { return PlayerMethods::Invert(player); }
  // Blue is the bot and Red the person at the device, who also starts each time. This fits
  // playingAgainstBot, which the constructor sets.
  bool IsPlayerBot(Player player) const override { return player == Player::BLUE; }
  bool IsPlayerPlaying(Player player) const override { return player == Player::RED; }
  Player GetNextStartingPlayer() const override { return Player::RED; }
  void ChangeTurn(Player player) override { calls.push_back("ChangeTurn " + EnumName(player)); }
  void ShowBannerAd() override {}
  void StopTurnTimer() override {}
  void ShowCloseButton(bool show) override { closeButtonIsShown = show; }
  // Skips the countdown: the game is initialized before this call returns.
  void ShowCountdown(float, Action initialize) override { initialize(); }
  void PlaceUIExitAtTop() override {}
  void PlaceUIExitAtBottom() override {}
  void PlaceUIScoreAtTop() override {}
  void PlaceUIScoreAtBottom() override {}
  void ShowUIScore(bool) override {}

  void ShowVictoryScreen() override { hasEndedForTwo = true; }
  void ShowVictoryScreenSinglePlayer(GameFinishedState state) override { ended = state; }
  void Exit() override { calls.push_back("Exit"); }
  void OnConfirmCloseYes() override { Exit(); }

  bool IsRewardedAdReady() const override { return rewardedAdsAreReady; }
  void ShowHouseAd(int, Action callback) override { callback(); }
  using GameFrame::ShowRewardedAd;
  // The reward comes before the callback, so the callback already finds it granted. If ads fail,
  // onEarned is left out and the callback gets false with an empty message.
  void ShowRewardedAd(RewardedAdCallback callback, RewardedAdReason reason, Action onEarned) override {
    calls.push_back("ShowRewardedAd " + EnumName(reason));
    if (rewardedAdsSucceed && onEarned) onEarned();
    callback(rewardedAdsSucceed, "");
  }

  // The duration is ignored, so a toast stays until HideToast or until another one replaces it. A
  // refused toast leaves the previous text in place.
  bool ShowToast(const std::string& message, float, const ToastOptions&) override {
    if (acceptsToasts) toast = message;
    return acceptsToasts;
  }
  void HideToast() override {
    // Hiding nothing must not restart the timer, which counts from the last toast that was really
    // there.
    if (toast.empty()) return;
    toast.clear();
    sinceToastWasHidden.emplace();
  }
  bool ToastIsShowing() const override { return !toast.empty(); }
  bool ToastCovers(Vec2) const override { return false; }
  std::optional<TimerExcludingAppPauses> LastHidToastTimer() const override { return sinceToastWasHidden; }

  void ShowResumePopup() override { calls.push_back("ShowResumePopup"); }
  void ActivateRestartButton(Action declined) override { onRestartDeclined = std::move(declined); }
  void ShowGameOverExtraLifePopup(std::function<void(bool)> callback) override { callback(givesExtraLife); }
  void OnLevelComplete(Action doIfContinuing) override { GoOn("OnLevelComplete", doIfContinuing); }
  void ShowInterstitialMaybe(Action doIfContinuing) override { GoOn("ShowInterstitialMaybe", doIfContinuing); }
  void OnLanguageChange() override { calls.push_back("OnLanguageChange"); }
  void ResetStreak() override { calls.push_back("ResetStreak"); }
  void SetGameOverFailWord(const std::string& word) override { failWord = word; }
  void SetExtraTrackingInf(const TrackingExtraInfo& inf) override { trackingInf.SetAll(inf); }
  float CloseButtonWorldPosBottomY() const override { return 5; }

 private:
  // Records the call before going on, so it stands in the list ahead of anything that the
  // continuation records. If continuesAfterLevels is false, the action is dropped and not kept for
  // later.
  void GoOn(const char* call, const Action& doIfContinuing) {
    calls.push_back(call);
    if (continuesAfterLevels) doIfContinuing();
  }
};
