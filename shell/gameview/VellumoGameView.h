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

// The frame around every game: loads and begins a game, shows its scores and hints, asks the player before something is
// lost, and shows how it ended. Between two games it asks the menu, which may need the screen for something else.
//
// It lives as long as the app and holds one game at a time. The player is RED and begins, the computer is BLUE.
//
// The life of a game:
//
//   A tile     MainView::StartGame raises the cover and hands the game over to StartGameCo, which copies its template.
//   It begins  LevelController::OnFirstFrame asks for ShowCountdown, which calls the game's Initialize a moment later.
//   It ends    LevelController::Finish calls ShowVictoryScreen (a match, which leads to the menu by itself) or
//              ShowVictoryScreenSinglePlayer, whose end screen answers OnCompletion.
//   The menu   hears of every end from EndGameRoutine, as an ad or the question for a rating may be due, and these need
//              the screen. To play again, MainView::PlayAgainCo calls ReplayInPlace if the game is still there and can
//              begin anew, and StartGameCo if not. To leave, DoTeardown takes the game down behind the cover, and
//              MainView::ReturnFromGameCo shows the list.
//
// Where it stands (MainView has isStartingGame, the game's controller started, inited, canTap() and shutDown):
//
//   moment                            set
//   the cover rises                   isStartingGame, alreadyTrackedGameEnd
//   the game is built                 game, scoreIsStarting for 0.1 s, started from its first frame on
//   it is played                      game, started, inited, canTap()
//   "Leave?"                          the same without canTap(), and closingAlready, question
//   the last move, if it says so      resultIsBooked: the result counts, though the game still celebrates
//   its end is due                    + finished, without canTap()
//   its end is shown                  + animatingGameFinished, and in a game for one lastGameWon if it was not lost
//   a second later, the end screen    + alreadyTrackedGameEnd
//   it is being left                  shutDown, alreadyTrackedGameEnd, and closingAlready if by Close
class VellumoGameView : public GameFrame {
 public:
  static VellumoGameView* instance() { return dynamic_cast<VellumoGameView*>(GameView::instance.Get()); }

  // ---- Set in the scene ----

  Ref<GameMenu> menu;
  // Holds all that is seen, and is shown while a game runs.
  Ref<SceneObject> container;
  Ref<BButton> closeButton;
  // Ends where games may begin.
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
  // Above 0 they stand in for the stored bests where these are shown.
  double dailyHighScoreOverride = 0, weeklyHighScoreOverride = 0, allTimeHighScoreOverride = 0;

  // ---- For the menu ----

  // It will begin soon: what it shows at first is brought meanwhile.
  static void PrefetchGame(const std::string& id);
  // Loads the game and begins it; ends when it can be seen.
  Routine StartGameCo(GameInfo newGameInfo, Difficulty newDifficulty, bool justShowedInGameInterstitial);
  // Why the game is about to end, for the report.
  void NoteEndReason(std::string_view reason) { extraTrackingInf.Set("end_reason", reason); }
  void ShowAdBreakPopup();
  void HideAdBreakPopup();

  // A game is there, whatever it does.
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

  // ---- What games ask for ----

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
  // The key that leads back answers questions, or leaves the game.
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
  // None for games that are built on LevelController alone.
  enum class Game { Runs, MayBeGone };
  LevelControllerExt* GetLevelControllerExt(Game expected = Game::Runs) const;
  bool GameHasDoneSomething() const {
    LevelController* level = GetLevelController();
    return level && level->GameHasDoneSomething();
  }
  enum class When { Now, Soon };
  void UpdateCanTap(CanTapIndex index, bool on, When when = When::Now);

  // ---- End ----

  // None when it is a draw.
  void Victory(std::optional<Player> winner);
  Routine VictoryCo(std::optional<Player> winner);
  Routine GameOverCo(GameFinishedState state);
  // The one that is up.
  GameOver* EndScreen() const;
  void OnCompletion(bool playAgain);
  bool CanReplay() const { return levelControllerExt && levelControllerExt->CanRestart(); }
  // The same game begins when the menu has had its turn, or before that.
  enum class Next { Menu, SameGame, SameGameAtOnce };
  void DoEndOrRestart(Next next);
  void ReplayInPlace(Next next);
  void EndGame(Next next, bool triggerRateApp = false, Action doIfContinuing = nullptr);
  Routine EndGameRoutine(GameMenu::GameBreak gameBreak);
  Routine DoTeardown(Cover cover);
  // What only the game needed.
  Routine DoUnloadUnusedAssets();
  void DoMinimalCleanup();
  void OfferExtraLife(std::function<void(bool)> callbackOnCompletion);

  // ---- Questions ----

  void Ask(const Ref<ConfirmationPopupView>& newQuestion, CanTapIndex index);
  // Now, or when the player has answered what he is being asked. Dropped with the game that wants it.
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
  // Who does not finish the game loses it.
  bool IsStreakAtStake() const;
  void LoadStreak();
  void EndStreak();
  void SaveStreak(const std::string& key);
  void UpdateStreakAtEnd(GameFinishedState state);
  void SetPendingLevelFailed(bool pending);
  void PutStreakInStats();

  // ---- Reports ----

  TrackedLevel Tracked() const;
  void AddLanguageAndVariants();
  void CheckHaveEndReason() const;
  void TrackGameStart();
  // The same game counts as another one from here on.
  void TrackGameRestart();
  void TrackGameEnd();
  void TrackGameSuspend();

  // The running game's, or the last one's.
  std::optional<GameInfo> gameInfo;
  // None between two games.
  Ref<SceneObject> game;
  Ref<LevelControllerExt> levelControllerExt;
  // Loaded again after an ad that interrupted it: it goes on without a question.
  bool justShowedInGameInterstitial = false;
  // What the player is being asked.
  Ref<ConfirmationPopupView> question;
  RoutineHandle waitingForAnswer;
  // Its result is known and counted.
  bool resultIsBooked = false;
  // Its end is being shown; another one is refused.
  bool animatingGameFinished = false;
  RoutineHandle ending;
  bool lastGameWon = false;
  Action onRestartDeclined;

  TemporalHighscores* temporalHighScores = nullptr;
  // Of all time, as it stood before the running game.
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
