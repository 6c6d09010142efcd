/*
 * Runs a match from its countdown to its end screen. OnFirstFrame resets the view's scores and
 * picks the computer's strength, and taps stay off until the countdown calls Initialize. Score
 * changes then pass through TestScore or DecreasePlayerScore, which update the view, recalculate
 * the strength and may end the match. The GameFinished calls meet in Finish, where the view's
 * `finished` flag lets only the first one through. SetGameWon(false) must clear that flag before
 * scores can change again.
 */
#include "shell/match/LevelController.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "foundation/EnumUtil.h"
#include "foundation/Log.h"

namespace {

// Counts real seconds, so a changed time scale doesn't delay the end. A question that is open by
// then must be answered first, as the end screen would cover it. The view is looked up only when
// it is needed.
Routine ShowEndAfter(float realSeconds, std::function<void(GameView&)> showEnd) {
  if (realSeconds > 0) co_await RealSeconds(realSeconds);
  co_await Until([] { return !LevelController::isInterrupted(); });
  showEnd(GameView::Present());
}

}  // namespace

void LevelController::OnFirstFrame() {
  GameView* view = GameView::instance.Get();
  if (!view) return Log::Warning("GameView.instance is null");
  view->finished = false;
  SetCanTap(false);
  view->scores.Reset();
  isVsComputer = view->playingAgainstBot;
  difficultySetting = view->difficulty;
  Vec2 interval = GetDifficultyInterval();
  // Drawn once per match, as the base from which difficultyRandom varies. On Easy it lies between
  // 0.1 and 0.4 unless the scene sets another range.
  difficultyRandomSelectedAtStart = Random::Get().Range(interval.x, interval.y);
  CalculateDifficulty();
  SetControlliCPU();
  gameRotation = isVsComputer ? gameRotationSinglePlayer : gameRotationMultiplayerPlayer;
  view->ShowCountdown(gameRotation, [self = Ref(this)] {
    if (self) self->Initialize();
  });
}

void LevelController::Initialize() {
  SetCanTap(true);
  inited = true;
  GameView::Present().ShowCloseButton(true);
}

Routine LevelController::LetThePlayerFollow(float seconds) {
  co_await Seconds(seconds);
  co_await Until([] { return !isInterrupted(); });
}

void LevelController::TurnTimerCompleted() { Log::Error("LevelController.TurnTimerCompleted is not implemented"); }

bool LevelController::gameWon() const { return GameView::instance && GameView::instance->finished; }

void LevelController::SetGameWon(bool won) {
  if (!won) ending.Stop();
  if (GameView::instance) GameView::instance->finished = won;
}

void LevelController::SetControlliCPU(bool show) {
  if (playerControlsOpponent) playerControlsOpponent->SetActive(show);
}

Vec2 LevelController::GetDifficultyInterval() const {
  switch (difficultySetting) {
    case Difficulty::Easy:
      return difficultyInvervalEasy;
    case Difficulty::Medium:
      return difficultyInvervalMedium;
    case Difficulty::Hard:
      return difficultyInvervalHard;
    case Difficulty::Online:
      return difficultyInvervalOnline;
  }
  Log::Warning("Invalid difficultySetting: " + EnumName(difficultySetting));
  return {0, 0};
}

void LevelController::CalculateDifficulty(DifficultyCalculationType type) {
  auto [min, max] = GetDifficultyInterval();
  auto varied = [&, min = min, max = max](float variation) {
    // The variation runs from -1 to 1. On Easy, a base of 0.35 and a variation of 1 give 0.35 +
    // 0.2 = 0.55, which is cut to 0.4.
    return std::clamp(difficultyRandomSelectedAtStart + difficultyRandomVariationPercentage * variation, min, max);
  };
  switch (type) {
    case DifficultyCalculationType::None:
      break;
    case DifficultyCalculationType::Random:
      difficultyRandom = varied(Random::Get().Range(-1.0f, 1.0f));
      difficultyValue = Random::Get().Range(min, max);
      break;
    case DifficultyCalculationType::Variable: {
      // At least 1, as the next line divides by it.
      std::int64_t extreme = std::max(1, differenceOfScoreForExtremeDifficulty);
      float lead = float(std::clamp(GetDifferenceInScores(), -extreme, extreme)) / float(extreme);
      difficultyRandom = varied(lead);
      // Maps the lead from -1..1 to the range. On Easy with an extreme of 5, a lead of 3 points
      // gives 0.6 and so 0.1 + 0.3 * 1.6 / 2 = 0.34; even scores give the middle, 0.25.
      difficultyValue = min + (max - min) * (lead + 1) / 2;
      break;
    }
  }
}

std::int64_t LevelController::GetDifferenceInScores() {
  return GetPlayerScore(Player::RED) - GetPlayerScore(Player::BLUE);
}

bool LevelController::UpdatePlayerScore(Player player, double newScore, const ScoreUpdate& update) {
  return TestScore(player, newScore, update);
}

bool LevelController::IncreasePlayerScore(Player player, double pointsToAdd, const ScoreUpdate& update) {
  if (gameWon()) return true;
  // scores() needs the view, so without one 0 is passed on, and TestScore logs a warning and
  // returns false.
  return TestScore(player, GameView::instance ? scores().Increase(player, pointsToAdd) : 0, update);
}

bool LevelController::TestScore(Player player, double score, const ScoreUpdate& update) {
  GameView* view = GameView::instance.Get();
  if (!view) {
    Log::Warning("Controller/GameView instance null, so not doing anything.");
    return false;
  }
  if (view->finished) return true;
  view->UpdateScore(player, score);
  if (update.difficultyCalculationType != DifficultyCalculationType::None) {
    CalculateDifficulty(update.difficultyCalculationType);
  }
  if (score < scoreToWin) return false;
  // Comes before the callback, which therefore finds the match already finished unless
  // PrepareToFinish refused.
  if (update.callVictoryCallbackAutomatically.value_or(true)) GameFinished(update.victoryScreenDelay);
  if (update.victoryCallback) update.victoryCallback(player);
  return true;
}

bool LevelController::DecreasePlayerScore(Player player, double pointsToRemove, const ScoreUpdate& update,
                                          Report report) {
  if (gameWon()) return true;
  double score = scores().Decrease(player, pointsToRemove);
  GameView::Present().UpdateScore(player, score);
  if (update.difficultyCalculationType != DifficultyCalculationType::None) {
    CalculateDifficulty(update.difficultyCalculationType);
  }
  if (score > 0) return false;
  if (update.callVictoryCallbackAutomatically.value_or(false)) GameFinished(update.victoryScreenDelay);
  if (update.victoryCallback) {
    update.victoryCallback(report == Report::Opponent ? PlayerMethods::Invert(player) : player);
  }
  return true;
}

Player LevelController::GetPlayerWithHighestScore() {
  std::vector<Player> players = GameView::Present().GetPlayersPlaying();
  return scores().GetPlayersWithPosition(players, Scores::Order::BestFirst).at(0).first;
}

void LevelController::GameFinished(float victoryScreenDelay) {
  if (!PrepareToFinish("GameFinished")) return;
  Finish(victoryScreenDelay, [](GameView& view) { view.ShowVictoryScreen(); });
}

void LevelController::GameFinished(Player winner, float victoryScreenDelay) {
  // The other GameFinished, called below, asks PrepareToFinish once more, so an override must cope
  // with two calls for one ending.
  if (!PrepareToFinish("GameFinished")) return;
  // If the match is over already, its scores must stay, as the end screen may not have read them yet.
  if (!gameWon()) {
    for (Player player : EnumUtil::GetValues<Player>()) scores().Set(player, player == winner);
  }
  GameFinished(victoryScreenDelay);
}

void LevelController::GameFinishedSingle(GameFinishedState state, float victoryScreenDelay) {
  if (!PrepareToFinish("GameFinishedSingle")) return;
  // Booked now and not with the end screen, so a delay can't hold it back. It must precede Finish,
  // after which gameWon() is true.
  if (!gameWon()) GameView::Present().BookResult(state);
  Finish(victoryScreenDelay, [state](GameView& view) { view.ShowVictoryScreenSinglePlayer(state); });
}

void LevelController::Finish(float delay, std::function<void(GameView&)> showEnd) {
  if (gameWon()) return Log::Info("Game already finished");
  SetGameWon(true);
  SetCanTap(false);
  GameView::Present().ShowCloseButton(false);
  GameView::Present().EndTurns();
  ending = Start(ShowEndAfter(delay, std::move(showEnd)));
}
