#pragma once

#include "shell/gameview/ConfirmationPopupView.h"
#include "shell/gameview/GameGround.h"
#include "shell/gameview/GameMenu.h"
#include "shell/gameview/GameOver.h"
#include "shell/gameview/GameScore.h"
#include "shell/gameview/LanguageSelect.h"
#include "shell/gameview/ToastHint.h"
#include "shell/gameview/TurnStrip.h"
#include "shell/match/GameFrame.h"
#include "shell/match/LevelControllerExt.h"
#include "shell/match/Tracking.h"

// The frame around every game. It loads and starts the game, shows its scores and hints, asks the player before
// anything is lost, and shows how it ended. Between two games it consults the menu, which may need the screen for
// something else.
//
// It exists as long as the app, and contains one game at a time. The player is RED and starts; the computer is BLUE.
//
// The life of a game:
//
//   Tile       MainView::StartGame raises the cover and passes the game to StartGameCo, which copies its template.
//   Start      LevelController::OnFirstFrame calls ShowCountdown, which calls the game's Initialize, usually half a
//              second later.
//   End        LevelController::Finish calls ShowVictoryScreen (for a match, which then returns to the menu) or
//              ShowVictoryScreenSinglePlayer, whose end screen calls OnCompletion.
//   Menu       EndGameRoutine tells the menu about every end, as it may be time for an ad or the question for a rating,
//              which need the screen. To play again, MainView::PlayAgainCo calls ReplayInPlace if the game is still
//              loaded and can start over, and StartGameCo otherwise. To leave, DoTeardown unloads the game behind the
//              cover, and MainView::ReturnFromGameCo shows the list of games.
//
// Its states (isStartingGame belongs to MainView; started, inited, canTap() and shutDown to the game's controller):
//
//   moment                            set
//   the cover rises                   isStartingGame, alreadyTrackedGameEnd
//   the game is built                 game, scoreIsStarting for 0.1 s, started from its first frame on
//   it is played                      game, started, inited, canTap()
//   "Leave?"                          the same without canTap(), and closingAlready, question
//   BookResult, if the game calls it  resultIsBooked: the result counts while the game still celebrates
//   its end is due                    + finished, without canTap()
//   its end is shown                  + animatingGameFinished, and lastGameWon if a single-player game was not lost
//   a second later, the end screen    + alreadyTrackedGameEnd
//   it is being left                  shutDown, alreadyTrackedGameEnd, and closingAlready if by Close
class VellumoGameView : public GameFrame {
 public:
  static VellumoGameView* instance() { return dynamic_cast<VellumoGameView*>(GameView::instance.Get()); }

  // ---- Set in the scene ----

  Ref<GameMenu> menu;
  // The parent of everything visible, which is shown while a game runs.
  Ref<SceneObject> container;
  Ref<BButton> closeButton;
  // The area for games starts at its lower edge.
  Ref<RectPlace> closeButtonRect;
  Ref<LanguageSelect> languageSelect;
  Ref<GameLevel> gameLevel;
  Ref<GameScore> gameScore;
  Ref<GameScorePvE> gameScorePvE;
  Ref<GameCount> gameCount;
  Ref<GameGround> ground;
  Ref<TurnStrip> turnRed, turnBlue;
  Ref<ToastHint> toastHint;
  Ref<SceneObject> victory, defeat;
  Ref<GameOver> gameOverSuccess, gameOverFail, gameOverWithScore;
  Ref<GameOverExtraLife> gameOverExtraLife;
  Ref<ConfirmationPopupView> resumePopup, restartPopup, confirmClosePopup;
  Ref<SceneObject> adBreakPopup;
  // If greater than 0, they are shown instead of the stored bests.
  double dailyHighScoreOverride = 0, weeklyHighScoreOverride = 0, allTimeHighScoreOverride = 0;

  // ---- For the menu ----

  // Loads the pictures that a game shows first, as it will start soon.
  static void PrefetchGame(const std::string& id);
  // Loads the game and starts it. Ends when it is visible.
  Routine StartGameCo(GameInfo newGameInfo, Difficulty newDifficulty, bool justShowedInGameInterstitial);
  // Sets the reason for the end of the game, for tracking.
  void NoteEndReason(std::string_view reason) { extraTrackingInf.Set("end_reason", reason); }
  void ShowAdBreakPopup();
  void HideAdBreakPopup();

  // Whether a game is loaded, whatever its state.
  bool HasGame() const { return bool(game); }

  // ---- For the buttons ----

  void OnCloseButtonTapped();
  void OnConfirmCloseYes() override;
  void OnConfirmCloseNo();
  void OnRestartButtonTapped();
  void OnRestartYes();
  void OnRestartNo();
  void OnResumeYes();
  void OnResumeNo();

  // ---- Called by games ----

  std::string gameId() const override { return gameInfo ? gameInfo->id : ""; }
  Player GetNextPlayerInTurnCycle(Player player) const override { return PlayerMethods::Invert(player); }
  bool IsPlayerBot(Player player) const override { return player == Player::BLUE; }
  bool IsPlayerPlaying(Player player) const override { return player == Player::RED; }
  Player GetNextStartingPlayer() const override { return Player::RED; }
  void ChangeTurn(Player player) override;
  void EndTurns() override;
  void StopTurnTimer() override {}

  void ShowBannerAd() override {}
  bool IsRewardedAdReady() const override;
  using GameFrame::ShowRewardedAd;
  void ShowRewardedAd(RewardedAdCallback callback, RewardedAdReason reason, Action onEarned) override;
  void ShowHouseAd(int countdownSeconds, Action callback) override;

  bool IsAsking() const override;
  void ShowCloseButton(bool show) override;
  void ShowCountdown(float gameRotation, Action initialize) override;
  void ShowVictoryScreen() override;
  void ShowVictoryScreenSinglePlayer(GameFinishedState gameFinishedState) override;
  void BookResult(GameFinishedState gameFinishedState) override;
  void Exit() override;

  void UpdateScore(Player player, double score) override;
  void UpdateScoreSingle(double score) override;
  void ShowUIScore(bool show) override;
  void PlaceUIExitAtTop() override {}
  void PlaceUIExitAtBottom() override {}
  void PlaceUIScoreAtTop() override {}
  void PlaceUIScoreAtBottom() override {}

  bool ShowToast(const std::string& message, float autoHideAfter, const ToastOptions& options) override;
  void HideToast() override;
  bool ToastIsShowing() const override { return toastHint && toastHint->CurrentlyVisible(); }
  bool ToastCovers(Vec2 point) const override { return toastHint && toastHint->Covers(point); }
  std::optional<TimerExcludingAppPauses> LastHidToastTimer() const override { return toastHint->TimeSinceLastHid(); }

  void ShowResumePopup() override;
  void ActivateRestartButton(Action onRestartDeclined) override;
  void ShowGameOverExtraLifePopup(std::function<void(bool)> callbackOnCompletion) override;
  void OnLevelComplete(Action doIfContinuing) override;
  void ShowInterstitialMaybe(Action doIfContinuing) override;
  void OnLanguageChange() override;
  void ResetStreak() override;
  void SetGameOverFailWord(const std::string& word) override;
  void SetExtraTrackingInf(const TrackingExtraInfo& inf) override { extraTrackingInf.SetAll(inf); }
  float CloseButtonWorldPosBottomY() const override;

  void OnCreate() override;
  void OnFirstFrame() override { Show(false); }
  // Handles the Escape key, which answers questions or leaves the game, and unloads games that failed to start.
  void OnFrame() override;
  void OnPause(bool paused) override;
  void OnQuit() override;

 private:
  // ---- Start ----

  void Show(bool show);
  Routine ExpectToBeginCo(Ref<SceneObject> started);
  bool GameFailedToStart() const;
  void GiveGameUp();
  void GoHomeWithApology() const;
  void OnGameStartCommon();
  void SetBaseCamera();
  // In pixels of the screen.
  void OnBannerHeight(float height);
  LevelController* GetLevelController() const;
  enum class Game { Runs, MayBeGone };
  // Null for games that are based on LevelController alone.
  LevelControllerExt* GetLevelControllerExt(Game expected = Game::Runs) const;
  bool GameHasDoneSomething() const {
    LevelController* level = GetLevelController();
    return level && level->GameHasDoneSomething();
  }
  enum class When { Now, Soon };
  void UpdateCanTap(CanTapIndex index, bool on, When when = When::Now);

  // ---- End ----

  // Without a winner it is a draw.
  void Victory(std::optional<Player> winner);
  Routine VictoryCo(std::optional<Player> winner);
  Routine GameOverCo(GameFinishedState state);
  // The end screen that is currently shown; null if there is none.
  GameOver* EndScreen() const;
  void OnCompletion(bool playAgain);
  bool CanReplay() const { return levelControllerExt && levelControllerExt->CanRestart(); }
  // With SameGame, the game restarts after the menu has had its turn, with SameGameAtOnce before that.
  enum class Next { Menu, SameGame, SameGameAtOnce };
  void DoEndOrRestart(Next next);
  void ReplayInPlace(Next next);
  void EndGame(Next next, bool triggerRateApp = false, Action doIfContinuing = nullptr);
  Routine EndGameRoutine(GameMenu::GameBreak gameBreak);
  Routine DoTeardown(Cover cover);
  // Frees everything that only the game needed.
  Routine DoUnloadUnusedAssets();
  void DoMinimalCleanup();
  void OfferExtraLife(std::function<void(bool)> callbackOnCompletion);

  // ---- Questions ----

  void Ask(const Ref<ConfirmationPopupView>& newQuestion, CanTapIndex index);
  // Runs now or, if the player is answering a question, afterwards. Cancelled if the game is unloaded or restarted.
  void WhenNothingIsAsked(Action action);
  void CloseQuestion();
  void AdjustRestartTexts();
  void AdjustResumeTexts();
  void AdjustCloseTexts();
  void NoteCloseForTracking();
  void GoBack();

  // ---- Scores, bests and streaks ----

  void UpdateScoreUI(double score, GameScore::Moment moment = GameScore::Moment::Game);
  void UpdateScorePostStart();
  bool HasAnyScore() const;
  bool HasBestToBeat() const { return bestToBeat > gameInfo->startingScore; }
  void LoadTemporalHighScores();
  std::string GetBestToBeatKey() const;
  void RecallBestToBeat();
  std::string GetStreakKey() const;
  std::string GetPendingLevelFailedKey() const;
  // Whether the player would lose the streak by not finishing the game.
  bool IsStreakAtStake() const;
  void LoadStreak();
  void EndStreak();
  void SaveStreak(const std::string& key);
  void UpdateStreakAtEnd(GameFinishedState state);
  void SetPendingLevelFailed(bool pending);
  void PutStreakInStats();

  // ---- Tracking ----

  TrackedLevel Tracked() const;
  void AddLanguageAndVariants();
  void CheckHaveEndReason() const;
  void TrackGameStart();
  // From now on it counts as another game.
  void TrackGameRestart();
  void TrackGameEnd();
  void TrackGameSuspend();

  // Describes the current game, or the last one.
  std::optional<GameInfo> gameInfo;
  // Null while no game is loaded.
  Ref<SceneObject> game;
  Ref<LevelControllerExt> levelControllerExt;
  // The game was reloaded after an ad that interrupted it, and resumes without a question.
  bool justShowedInGameInterstitial = false;
  // The question that the player is being asked.
  Ref<ConfirmationPopupView> question;
  RoutineHandle waitingForAnswer;
  // The result is decided and already counts.
  bool resultIsBooked = false;
  // The end is being shown, so another one is ignored.
  bool animatingGameFinished = false;
  RoutineHandle ending;
  bool lastGameWon = false;
  Action onRestartDeclined;

  TemporalHighscores* temporalHighScores = nullptr;
  // The best of all time before the current game.
  double bestToBeat = 0;
  int currentStreak = 0;
  std::string lastLoadedStreakKey;
  bool scoreIsStarting = false;

  TrackingExtraInfo extraTrackingInf;
  bool alreadyTrackedGameEnd = true;
  TimerExcludingAppPauses timeSinceGameStarted, gameTimeSinceLastReported;
  Language gameStartedWithLanguage = Language::English;
  int levelNumberOnGameStart = 0;
};
