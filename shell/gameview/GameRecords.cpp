/*
 * Carries a game's points and its run of wins to the score displays, the stored bests and the page
 * of statistics. A score update goes to the base frame first and then to the display that
 * `gameInfo` selects. For single-player scores and streaks, `UpdateScoreUI` tracks the record
 * before it looks for the next best to beat, and relies on `LoadTemporalHighScores` for the
 * pointer and for `bestToBeat`. A streak lives in `currentStreak` and is stored under the key that
 * `LoadStreak` remembers.
 */
#include <fmt/format.h>

#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "foundation/Enforce.h"
#include "foundation/Model.h"
#include "foundation/Statistics.h"
#include "shell/gameview/NextBest.h"
#include "shell/gameview/VellumoGameView.h"

// Scores, bests and streaks of the current game.

namespace {

// After this time the game has set its first score.
constexpr float SECONDS_BEFORE_START_REFRESH = 0.1f;

// Streaks, flags for a pending loss and bests to beat share this model, so their keys must keep
// different endings.
Model Streaks() { return Model("VL_GameState"); }

// An override of 0 or less counts as not set. With 300 stored, 0 gives 300, but 50 gives 50,
// although it is lower.
double Override(double stored, double override) { return override > 0 ? override : stored; }

}  // namespace

// ---- Scores ----

bool VellumoGameView::HasAnyScore() const {
  // A plain count is not a score in this sense, so `UpdateScoreUI` neither shows nor tracks it.
  return gameInfo->hasPlayerVsEngineScore || gameInfo->hasSinglePlayerScoreWithHighScore || gameInfo->hasStreakAsScore;
}

void VellumoGameView::UpdateScore(Player player, double score) {
  GameFrame::UpdateScore(player, score);
  if (gameInfo->hasPlayerVsEngineScore) {
    if (gameScorePvE) gameScorePvE->SetScore(score, player);
  } else if (gameInfo->hasSinglePlayerScoreWithHighScore) {
    if (player == Player::RED) return UpdateScoreUI(score);
    Log::Warning(
        fmt::format("UpdateScore called with score {} for player {}, but we're only have single-player score!?", score,
                    EnumName(player)));
  } else if (gameInfo->hasCount()) {
    gameCount->SetCount(score);
  } else {
    Log::Warning("UpdateScore called, but game has neither single-player score, nor PvE score!?");
  }
}

void VellumoGameView::UpdateScoreSingle(double score) {
  GameFrame::UpdateScoreSingle(score);
  // For a streak, `score` merely triggers the refresh, as `UpdateScoreUI` replaces it with
  // `currentStreak`.
  gameInfo->hasCount() ? gameCount->SetCount(score) : UpdateScoreUI(score);
}

void VellumoGameView::ShowUIScore(bool show) {
  // A display may be missing, and one that doesn't suit the game stays hidden even if `show` is
  // true.
  if (gameCount) gameCount->Object().SetActive(show && gameInfo->hasCount());
  if (gameScorePvE) gameScorePvE->Object().SetActive(show && gameInfo->hasPlayerVsEngineScore);
  if (gameScore) gameScore->Object().SetActive(show && gameInfo->hasSinglePlayerScoreWithHighScore);
}

void VellumoGameView::UpdateScoreUI(double score, GameScore::Moment moment) {
  if (!HasAnyScore()) return Log::Warning("gameInfo says this game doesn't have scores, so doing nothing.");
  PrefixedLog("UpdateScoreUI #HIGH")
      .Info(fmt::format("score:{}, isOnStart:{}", score, moment == GameScore::Moment::Start));
  // Until the delayed refresh has run, an update counts as the start, so that the score of a
  // resumed game isn't animated or celebrated as if it had just been earned.
  if (scoreIsStarting) moment = GameScore::Moment::Start;
  if (gameInfo->hasStreakAsScore) score = currentStreak;
  // Must come before `TrackScore`, which may raise the best. With a best of 500, a score of 520
  // stores the old 500, which `RecallBestToBeat` needs when this game is resumed.
  if (score > temporalHighScores->GetAllTimeAsDouble()) Streaks().Set(GetBestToBeatKey(), bestToBeat);
  temporalHighScores->TrackScore(score);
  // Without a display, the score has still been tracked.
  if (!gameScore) return;

  // The order matters: `SetHighScore` compares the score set here with its target, and
  // `SetDifficulty` checks whether `SetIsStreak` has claimed the caption.
  gameScore->SetScore(score, moment);
  gameScore->SetIsStreak(gameInfo->hasStreakAsScore);
  gameScore->SetDifficulty(difficulty);
  double today = Override(temporalHighScores->GetTodayAsDouble(), dailyHighScoreOverride);
  double week = Override(temporalHighScores->GetWeekAsDouble(), weeklyHighScoreOverride);
  double allTime = Override(temporalHighScores->GetAllTimeAsDouble(), allTimeHighScoreOverride);
  if (moment == GameScore::Moment::Start) gameScore->InitHighScores(today, week, allTime);
  // Takes the overridden bests, so that the target agrees with the rows on display.
  NextBest next = FindNextBest(score, today, week, allTime);
  gameScore->SetHighScore(next.target, next.period, moment, HasBestToBeat());
}

void VellumoGameView::UpdateScorePostStart() {
  if (!HasAnyScore()) return;
  Utils::DoAfterDelay(*this, SECONDS_BEFORE_START_REFRESH, [self = Ref(this)] {
    // The game may be gone after the delay; `scoreIsStarting` then keeps its value.
    if (!self->game) return;
    self->UpdateScoreUI(self->scores.GetAsDouble(Player::RED), GameScore::Moment::Start);
    self->scoreIsStarting = false;
  });
}

void VellumoGameView::LoadTemporalHighScores() {
  std::string id = gameInfo->id;
  if (gameInfo->hasLanguage && languageSelect) id += "_" + ToLowerSafe(EnumName(languageSelect->GetLanguage()));
  temporalHighScores = &TemporalHighscores::FindOrInitialize(id, int(difficulty));
  // Remembered now, as the tracked best can rise during the game while this must stay the best
  // from before it.
  bestToBeat = temporalHighScores->GetAllTimeAsDouble();
}

std::string VellumoGameView::GetBestToBeatKey() const {
  return fmt::format("{}_{}_bestToBeat", gameInfo->id, EnumName(difficulty));
}

// Called when a saved game is resumed. If the best of all time is that game's own, the player competes with the best
// before it instead.
void VellumoGameView::RecallBestToBeat() {
  bool isOwnBest = gameInfo->hasSinglePlayerScoreWithHighScore && scores.GetAsDouble(Player::RED) >= bestToBeat;
  // A resumed score of 520 with a best of 520 means that this game set the record, so the 500
  // stored earlier is used, or 0 if nothing was stored.
  if (isOwnBest) bestToBeat = Streaks().TryGet<double>(GetBestToBeatKey()).value_or(0);
}

// ---- Streaks ----

std::string VellumoGameView::GetStreakKey() const {
  std::string language;
  if (gameInfo->hasLanguage && languageSelect) language = "_" + ToLowerSafe(EnumName(languageSelect->GetLanguage()));
  return fmt::format("{}{}_{}_streak", gameInfo->id, language, EnumName(difficulty));
}

std::string VellumoGameView::GetPendingLevelFailedKey() const {
  return fmt::format("{}_{}_pendingLevelFailed", gameInfo->id, EnumName(difficulty));
}

// Reads the stored streak, as `currentStreak` may still be that of the previous language.
bool VellumoGameView::IsStreakAtStake() const { return GameHasDoneSomething() && Streaks().GetInt(GetStreakKey()) > 0; }

void VellumoGameView::LoadStreak() {
  if (!gameInfo->hasStreakAsScore) return;
  lastLoadedStreakKey = GetStreakKey();
  currentStreak = Streaks().GetInt(lastLoadedStreakKey);
  // A loss that was still pending takes effect now. The flag is cleared after the streak of 0 is
  // saved, so that an interruption in between repeats the step instead of sparing the streak.
  if (Streaks().GetBool(GetPendingLevelFailedKey())) {
    EndStreak();
    SaveStreak(lastLoadedStreakKey);
    SetPendingLevelFailed(false);
  }
  // The page of statistics is shared by all languages, and may still show the streak of another one.
  if (gameInfo->hasLanguage && !Statistics::GetStatistics(gameInfo->id, difficulty).empty()) PutStreakInStats();
}

void VellumoGameView::EndStreak() {
  // If the streak was 0 already, the statistics are left alone. Otherwise they are written after
  // the reset, with 0 as the current streak.
  if (std::exchange(currentStreak, 0) == 0) return;
  PutStreakInStats();
}

void VellumoGameView::SaveStreak(const std::string& key) {
  Streaks().SetInt(key, currentStreak);
  Streaks().Save();
}

void VellumoGameView::UpdateStreakAtEnd(GameFinishedState state) {
  if (state == GameFinishedState::SINGLE_WIN) {
    CountUp(currentStreak);
    PutStreakInStats();
  } else {
    // If the game was neither won nor lost, the streak doesn't change.
    if (state == GameFinishedState::SINGLE_LOSE) EndStreak();
    SetPendingLevelFailed(false);
  }
  // Saved for the language in which the game was played, even if another one was chosen while it ended.
  SaveStreak(lastLoadedStreakKey);
}

void VellumoGameView::ResetStreak() {
  if (!gameInfo->hasStreakAsScore) return;
  EndStreak();
  // The player may have changed the language in the meantime.
  SaveStreak(Enforce::NotEmpty(lastLoadedStreakKey) ? lastLoadedStreakKey : GetStreakKey());
  // Shows the 0 at once. The argument has no effect, as `UpdateScoreUI` reads `currentStreak`
  // itself.
  UpdateScoreUI(currentStreak);
}

void VellumoGameView::SetPendingLevelFailed(bool pending) {
  Streaks().SetBool(GetPendingLevelFailedKey(), pending);
  Streaks().Save();
}

void VellumoGameView::PutStreakInStats() {
  if (!gameInfo->hasStatistics) return;
  if (!Enforce::NotNull(temporalHighScores)) LoadTemporalHighScores();
  // The win that extends a streak may not have been tracked yet: with a tracked best of 6 and a
  // streak of 7, the best is 7.
  std::int64_t best = std::max<std::int64_t>(temporalHighScores->GetAllTime(), currentStreak);
  Statistics::UpdateStatistics(gameInfo->id, difficulty,
                               {Statistic("Current streak", currentStreak), Statistic("Best streak", best)},
                               Statistics::Place::End);
}
