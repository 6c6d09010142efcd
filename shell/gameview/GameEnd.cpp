#include <fmt/format.h>
#include <malloc.h>

#include "foundation/Enforce.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/popups/LoaderView.h"
#include "toolkit/look/DrawNote.h"
#include "toolkit/scene/Haptic.h"

// How a game ends and what follows: the end of a match, the end screens, another life, playing again, and the way back
// to the menu.

namespace {

constexpr float SECONDS_OF_BANNER = 2;
constexpr float SECONDS_BEFORE_END_SCREEN = 1;
// Gives players time to see what ended the game.
constexpr float SECONDS_BEFORE_OFFERED_LIFE = 0.7f;
constexpr float SECONDS_AFTER_DECLINED_LIFE = 0.2f;

void Hide(const auto& part) {
  if (part) part->Object().SetActive(false);
}
void Hide(const Ref<SceneObject>& part) {
  if (part) part->SetActive(false);
}

}  // namespace

// ---- A match ----

void VellumoGameView::ShowVictoryScreen() {
  NoteEndReason("finished");
  double red = scores.GetAsDouble(Player::RED), blue = scores.GetAsDouble(Player::BLUE);
  std::optional<Player> winner;
  if (red != blue) winner = red > blue ? Player::RED : Player::BLUE;
  Victory(winner);
}

void VellumoGameView::Victory(std::optional<Player> winner) {
  if (std::exchange(animatingGameFinished, true)) {
    return Log::Error(fmt::format("Duplicate Victory({}) from game {}", winner ? EnumName(*winner) : "", gameId()));
  }
  Start(VictoryCo(winner));
}

Routine VellumoGameView::VictoryCo(std::optional<Player> winner) {
  extraTrackingInf.Set("winner", !winner ? "draw" : winner == Player::RED ? "red" : "blue");
  if (winner) {
    (winner == Player::RED ? victory : defeat)->SetActive(true);
  } else {
    ShowDrawNote(*game);
  }
  co_await Seconds(SECONDS_OF_BANNER);
  bool triggerRateApp = winner == Player::RED;
  EndGame(Next::Menu, triggerRateApp);
}

// ---- A single-player game ----

void VellumoGameView::ShowVictoryScreenSinglePlayer(GameFinishedState state) {
  Log::Info(fmt::format("ShowVictoryScreenSinglePlayer - gameFinishedState:{}, animatingGameFinished:{}",
                        EnumName(state), animatingGameFinished));
  finished = true;
  NoteEndReason("finished");
  lastGameWon = state != GameFinishedState::SINGLE_LOSE;
  if (state != GameFinishedState::SINGLE_GAME_OVER) {
    extraTrackingInf.Set("single_win", state == GameFinishedState::SINGLE_WIN);
  }
  if (gameInfo->hasSinglePlayerScoreWithHighScore) {
    extraTrackingInf.Set("score", scores.GetAsDouble(Player::RED));
  }
  if (std::exchange(animatingGameFinished, true)) {
    return Log::Error("Duplicate ShowVictoryScreenSinglePlayer() called from game " + gameId());
  }
  BookResult(state);
  if (gameInfo->hasStreakAsScore) UpdateScoreUI(currentStreak);
  ending = Start(GameOverCo(state));
}

void VellumoGameView::BookResult(GameFinishedState state) {
  if (std::exchange(resultIsBooked, true)) return;
  NoteEndReason("finished");
  if (gameInfo->hasStreakAsScore) UpdateStreakAtEnd(state);
}

Routine VellumoGameView::GameOverCo(GameFinishedState state) {
  co_await Seconds(SECONDS_BEFORE_END_SCREEN);
  // The player may have opened the list of languages in the meantime.
  co_await Until([] { return !LevelController::isInterrupted(); });
  TrackGameEnd();

  // The ribbon for a new best moves from the bar, where it would be in the dark, to the end screen.
  gameOverSuccess->newBest->SetActive(gameScore->IsCelebrating());
  gameScore->GameEnding();

  GameOver* screen = gameOverSuccess.Get();
  if (gameInfo->hasSinglePlayerScoreWithHighScore) {
    Enforce::True(state == GameFinishedState::SINGLE_GAME_OVER || state == GameFinishedState::SINGLE_WIN);
    double score = scores.GetAsDouble(Player::RED);
    Log::Info(fmt::format("GameOverCo - showing gameOverWithScore, with score of {}", score));
    screen = gameOverWithScore.Get();
    screen->SetResult(state == GameFinishedState::SINGLE_WIN, HasBestToBeat() && score > bestToBeat);
    // Tracked again, as the last point may have been scored before midnight.
    temporalHighScores->TrackScore(score);
    screen->FillScores(score, *temporalHighScores, difficulty);
  } else {
    Log::Info("GameOverCo - showing gameOver screen");
    if (state == GameFinishedState::SINGLE_LOSE) {
      screen = gameOverFail.Get();
    } else if (state != GameFinishedState::SINGLE_WIN) {
      Log::Error(fmt::format("GameOverCo - Unexpected gameFinishedState '{}'", EnumName(state)));
    }
  }
  screen->Show(*gameInfo, difficulty, [self = Ref(this)](bool playAgain) { self->OnCompletion(playAgain); });
  if (state == GameFinishedState::SINGLE_WIN) Haptic::HeavyFeedback();
}

void VellumoGameView::SetGameOverFailWord(const std::string& word) { gameOverFail->SetCorrectWord(word); }

GameOver* VellumoGameView::EndScreen() const {
  for (const Ref<GameOver>& screen : {gameOverSuccess, gameOverFail, gameOverWithScore}) {
    if (screen && screen->Object().IsActive()) return screen.Get();
  }
  return nullptr;
}

void VellumoGameView::OnCompletion(bool playAgain) {
  // When returning to the menu, the end screen stays until the cover hides it.
  if (playAgain) Disappear(EndScreen()->Object());
  DoEndOrRestart(playAgain ? Next::SameGame : Next::Menu);
}

// ---- Another life ----

void VellumoGameView::ShowGameOverExtraLifePopup(std::function<void(bool)> callbackOnCompletion) {
  Haptic::HeavyFeedback();
  // A player who quits the app now has lost.
  SetPendingLevelFailed(true);
  waitingForAnswer = Start([](VellumoGameView& self, std::function<void(bool)> callback) -> Routine {
    co_await LevelController::LetThePlayerFollow(SECONDS_BEFORE_OFFERED_LIFE);
    self.OfferExtraLife(std::move(callback));
  }(*this, std::move(callbackOnCompletion)));
}

void VellumoGameView::OfferExtraLife(std::function<void(bool)> callback) {
  if (gameOverExtraLife->head) gameOverExtraLife->head->color = gameInfo->gameColor;
  gameOverExtraLife->Show(gameInfo->hasSinglePlayerScoreWithHighScore, [self = Ref(this), callback](bool saveMe) {
    if (!saveMe) {
      Disappear(self->gameOverExtraLife->Object());
      Utils::DoAfterDelay(*self, SECONDS_AFTER_DECLINED_LIFE, [callback] { callback(false); });
      return;
    }
    self->ShowRewardedAd(
        [self, callback](bool success, const std::string&) {
          if (!success) return self->OfferExtraLife(callback);
          Hide(self->gameOverExtraLife);
          SoundParameters{.sound = {FindClip("sounds/success")}}.Play();
          callback(true);
        },
        // As soon as the life is earned, the game no longer counts as lost. The player may then close the window
        // instead of the ad.
        RewardedAdReason::ExtraLife, [self] { self->SetPendingLevelFailed(false); });
  });
}

// ---- What follows ----

void VellumoGameView::DoEndOrRestart(Next next) {
  Log::Info(fmt::format("playAgain:{}, restartFirst:{}, game:{}", next != Next::Menu, next == Next::SameGameAtOnce,
                        gameId()));
  ending.Stop();
  waitingForAnswer.Stop();
  Action replayInPlace;
  // Games based on LevelControllerExt may be able to start over without being loaded again.
  if (next != Next::Menu && CanReplay()) {
    if (next == Next::SameGameAtOnce) {
      levelControllerExt->FillTrackingInf();
      TrackGameEnd();
      levelControllerExt->DoRestart();
    }
    replayInPlace = [self = Ref(this), next] { self->ReplayInPlace(next); };
  }
  // Players who start another game in the middle of one enjoy the app as much as those who have won.
  bool triggerRateApp = lastGameWon || next == Next::SameGameAtOnce;
  EndGame(next, triggerRateApp, std::move(replayInPlace));
}

void VellumoGameView::ReplayInPlace(Next next) {
  DoMinimalCleanup();
  TrackGameEnd();
  OnGameStartCommon();
  if (next == Next::SameGame && levelControllerExt) levelControllerExt->DoRestart();
  UpdateScorePostStart();
  Start(DoUnloadUnusedAssets());
}

void VellumoGameView::EndGame(Next next, bool triggerRateApp, Action doIfContinuing) {
  Start(EndGameRoutine({.gameInfo = *gameInfo,
                        .triggerRateApp = triggerRateApp,
                        .playAgain = next != Next::Menu,
                        .doIfContinuing = std::move(doIfContinuing)}));
}

void VellumoGameView::OnLevelComplete(Action doIfContinuing) {
  NoteEndReason("level_complete");
  Start(EndGameRoutine({.gameInfo = *gameInfo,
                        .triggerRateApp = true,
                        .onlyEndIfNeeded = true,
                        .doIfContinuing = std::move(doIfContinuing)}));
}

void VellumoGameView::ShowInterstitialMaybe(Action doIfContinuing) {
  Start(EndGameRoutine({.gameInfo = *gameInfo,
                        .triggerRateApp = true,
                        .onlyEndIfNeeded = true,
                        .doingInGameInterstitial = true,
                        .doIfContinuing = std::move(doIfContinuing)}));
}

void VellumoGameView::ShowAdBreakPopup() {
  if (!Enforce::NotNull(adBreakPopup)) return;
  adBreakPopup->SetActive(true);
  SoundParameters{.sound = {FindClip("sounds/break")}}.Play();
}

void VellumoGameView::HideAdBreakPopup() {
  if (Enforce::NotNull(adBreakPopup)) adBreakPopup->SetActive(false);
}

void VellumoGameView::Exit() { EndGame(Next::Menu); }

Routine GameMenu::GameBreak::TearDown(Cover cover) {
  if (doingInGameInterstitial) VellumoGameView::instance()->NoteEndReason("ad_break");
  if (!didTeardown) co_await doDelayedTeardown(cover);
  didTeardown = true;
}

// If the player goes on with the game, the menu may still need the screen for a question or an ad. It then unloads the
// game, and loads it again afterwards.
Routine VellumoGameView::EndGameRoutine(GameMenu::GameBreak gameBreak) {
  std::string id = gameId();
  Log::Info(
      fmt::format("EndGameRoutine - triggerRateApp:{}, playAgain:{}", gameBreak.triggerRateApp, gameBreak.playAgain));
  if (gameBreak.playAgain || gameBreak.onlyEndIfNeeded) {
    gameBreak.doDelayedTeardown = [self = Ref(this)](Cover cover) { return self->DoTeardown(cover); };
    Routine answer = menu->PlayAgainCo(std::move(gameBreak));
    co_await std::move(answer);
  } else {
    co_await DoTeardown(Cover::Rises);
    co_await menu->ReturnFromGameCo(gameBreak.triggerRateApp);
  }
  Log::Info("EndGameRoutine - done for " + id);
  closingAlready = false;
}

Routine VellumoGameView::DoTeardown(Cover cover) {
  if (levelControllerExt) levelControllerExt->OnClosingGame();
  TrackGameEnd();
  if (cover == Cover::Rises) {
    menu->PrefetchHome();
    co_await LoaderView::instance->FadeInCoverCo();
  } else if (EndScreen()) {
    co_await Until([this] { return !EndScreen(); });
  }

  PrefixedLogWithTimer log("EndGameRoutine.DoTearDown(" + gameId() + ")");
  Show(false);
  gameScore->GameEnding();
  // Destroyed at once, as the same game may be loaded again in this frame.
  if (game) game->DestroyNow();
  SetBaseCamera();
  DoMinimalCleanup();
  for (const Ref<GameOver>& screen : {gameOverSuccess, gameOverFail, gameOverWithScore}) Hide(screen);
  Hide(restartButton);
  Hide(pauseButton);
  question = nullptr;
  Hide(restartPopup);
  Hide(resumePopup);
  Hide(confirmClosePopup);
  Hide(turnRed);
  Hide(turnBlue);
  // Runs in the background, as another game may start in this frame.
  Start(DoUnloadUnusedAssets());
}

Routine VellumoGameView::DoUnloadUnusedAssets() {
  // Destroyed objects exist until the end of the frame.
  co_await NextFrame();
  PrefixedLogWithTimer log("DoUnloadUnusedAssets");
  Templates::Unload();
  FreeUnusedPictures();
  // Also gives back to the system the free memory between blocks that are still in use.
  malloc_trim(0);
}

void VellumoGameView::DoMinimalCleanup() {
  ending.Stop();
  waitingForAnswer.Stop();
  Hide(victory);
  Hide(defeat);
  Hide(gameOverExtraLife);
  toastHint->Hide(ToastHint::Way::Instant);
  animatingGameFinished = lastGameWon = false;
}
