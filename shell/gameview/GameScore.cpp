/*
 * Shows scores, counts and the next best to beat, and animates their changes. `SetScore` stores
 * the score in `lastSetScore`, and `SetHighScore` then compares it with `bestToPass` to decide on
 * a celebration and scrolls the strip to the row of the new target. A call with `Moment::Start`
 * sets up the comparison without celebrating, so it has to come before those with `Moment::Game`.
 * Counting runs as a tween on the component's own object, which lets the next `SetScore` stop it.
 */
#include "shell/gameview/GameScore.h"

#include <fmt/format.h>

#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/Sequence.h"
#include "BrenvikFramework/StringaTradotta.h"
#include "engine/base/EnumNames.h"
#include "engine/base/Text.h"
#include "foundation/Log.h"
#include "foundation/NumberExtensions.h"
#include "shell/gameview/GameViewTexts.h"
#include "shell/match/DifficultyName.h"
#include "toolkit/look/Motion.h"

namespace {

// Larger scores are abbreviated.
constexpr int LARGEST_FULL_SCORE = 999999;

constexpr float PULSE_SCALE = 1.18f, PULSE_SECONDS = 0.24f;
// If at least this many points are added at once, the score counts up to its new value.
constexpr double LONG_SUM = 20;
constexpr float COUNT_SECONDS = 0.4f;
constexpr float CELEBRATION_SECONDS = 4, RIBBON_GOES = 0.2f;

// "EASY 模式" is only used here; everywhere else, Chinese players see the English names.
std::string DifficultyCaption(Difficulty difficulty) {
  // The last text is the Chinese one, and the others are all "{0}". A text that differs from the
  // English one therefore tells that the language is Chinese.
  constexpr StringaTradotta CAPTION{"{0}", "{0}", "{0}", "{0}", "{0}", "{0}", "{0} 模式"};
  bool isChinese = CAPTION.GetStringaTradotta() != CAPTION.english;
  return CAPTION.Format(isChinese ? ToUpperSafe(EnumName(difficulty)) : DifficultyName(difficulty));
}

// Points that are added while the number swells don't restart the animation, as it would flicker.
void Swell(const Label& figure) {
  if (BrenvikTween::IsTweening(&figure.Object())) return;
  BrenvikTween::Punch(figure.Object(), PULSE_SCALE, 1, PULSE_SECONDS);
}

// The counting stops when the tweens of `owner` are cancelled.
void CountUp(Label& figure, double from, double to, SceneObject& owner) {
  // Holds a `Ref` and checks it at each step, as the label may be gone before the tween ends.
  auto show = [figure = Ref(figure), from, to](float part) {
    if (figure) figure->SetText(ScoreToString(std::round(std::lerp(from, to, double(part)))));
  };
  // Writes the old score right away, before the first update of the tween. From 100 to 140, a part
  // of 0.5 shows 120, and the final call with 1 shows 140.
  show(0);
  BrenvikTween::Valore(owner, 0.f, 1.f, COUNT_SECONDS)
      ->SetCurvaAnimazione(Look::Out())
      ->SetIgnoreTimeScale()
      ->SetOnUpdate(show)
      ->SetOnComplete([show] { show(1); });
}

void ShowPoints(Label& figure, double points) {
  std::string text = fmt::format("{}", points);
  // Compared before the text is replaced. Setting the same points again, or going back to 0,
  // doesn't make the number swell.
  if (points > 0 && text != figure.Text() && figure.Object().IsActive()) Swell(figure);
  figure.SetText(text);
}

}  // namespace

std::string ScoreToString(double score) {
  return IntExtensions::ToPostfixedString(score, LARGEST_FULL_SCORE, LARGEST_FULL_SCORE, ThousandsSeparators::Yes);
}

void GameScore::SetIsStreak(bool streak) {
  isStreak = streak;
  if (streakIcon) streakIcon->SetActive(streak);
  // Ending a streak doesn't restore the caption; the next `SetDifficulty` does.
  if (streak && difficultyText) difficultyText->SetText(GameViewTexts::CURRENT_STREAK.GetStringaTradotta());
}

void GameScore::SetDifficulty(Difficulty difficulty) {
  if (!difficultyText) return Log::Error("difficultyText not set for GameScore script");
  if (!isStreak) difficultyText->SetText(DifficultyCaption(difficulty));
}

void GameScore::SetScore(double score, Moment moment) {
  if (!scoreText) return Log::Error("scoreText not set for GameScore script");
  // Stops a count that is still running, as it would overwrite the new text.
  BrenvikTween::Cancella(&Object());
  // Stays 0 at the start and for the first score. From 100, a score of 125 adds 25 and counts up,
  // 110 is written at once and swells, and 90 is written without animation.
  double added = moment == Moment::Game && lastSetScore ? score - *lastSetScore : 0;
  if (added >= LONG_SUM && Object().IsActive()) {
    CountUp(*scoreText, *lastSetScore, score, Object());
  } else {
    scoreText->SetText(ScoreToString(score));
  }
  if (added > 0 && scoreText->Object().IsActive()) Swell(*scoreText);
  lastSetScore = score;
}

// Returns the reference even if it is empty, so callers must check it.
Ref<Label>& GameScore::Row(Period period) {
  switch (period) {
    case Period::Today:
      return highScoreTodayText;
    case Period::ThisWeek:
      return highScoreWeeklyText;
    default:
      return highScoreAllTimeText;
  }
}

void GameScore::WriteRow(Period period, double highScore) {
  // The period is the index into `BESTS`, so both must keep the same order.
  if (Row(period)) Row(period)->SetText(GameViewTexts::BESTS[int(period)].Format(ScoreToString(highScore)));
}

void GameScore::InitHighScores(double today, double thisWeek, double allTime) {
  WriteRow(Period::Today, today);
  WriteRow(Period::ThisWeek, thisWeek);
  WriteRow(Period::AllTime, allTime);
}

void GameScore::SetHighScore(double highScore, Period period, Moment moment, bool hasBestToBeat) {
  Log::Info(fmt::format("GameScore.SetHighScore({},{},isOnStart:{},hasBestToBeat:{},lastPeriod:{}) #HIGH", highScore,
                        EnumName(period), moment == Moment::Start, hasBestToBeat,
                        lastPeriod ? EnumName(*lastPeriod) : ""));
  if (!highScorePeriodVerticalLayout) {
    return Log::Error("highScorePeriodVerticalLayout not set for GameScore script");
  }
  SceneObject& strip = *highScorePeriodVerticalLayout;
  WriteRow(period, highScore);

  if (moment == Moment::Start) {
    // The target to pass is set afresh, and the strip is placed at the row of the best of all
    // time, from where it scrolls below.
    bestToPass = highScore;
    haveReachedAllTimeHigh = false;
    Vec3 place = strip.LocalPosition();
    strip.SetLocalPosition({place.x, -heightOfEachPeriod, place.z});
  } else {
    if (lastPeriod > period) {
      Log::Warning("period < lastPeriod - this should only happen if user restarts game within game");
    }
    // With a target of 300, a score of 300 hasn't passed it yet, but 301 has. Before any score is
    // set, the comparison is false.
    bool isPassed = lastSetScore > bestToPass;
    if (isPassed && hasBestToBeat && !haveReachedAllTimeHigh) Celebrate();
    // Set after the celebration, so that passing the last best is still celebrated. If 520 passes
    // 500 and the new target is 520 too, nothing is left to beat, and later points aren't
    // celebrated.
    haveReachedAllTimeHigh |= isPassed && lastSetScore >= highScore;
    // A best that was only equalled is beaten with the next point. The best to beat never decreases: neither at
    // midnight, when the best of the day is reset, nor when undoing a move lowers the score.
    if (lastSetScore != bestToPass) bestToPass = std::max(bestToPass, highScore);
    // The strip is already at this row or on its way there.
    if (lastPeriod == period) return;
  }
  lastPeriod = period;

  // With a height of 33, the strip goes to 33 for today, 0 for this week and -33 for all time.
  float y = heightOfEachPeriod * float(1 - int(period));
  BrenvikTween::MuoviY(strip, y, scrollTime)->SetLocalCoordinate()->SetCancellaTweenSimili();
}

void GameScore::Celebrate() {
  if (!newHighAnimation || !highScoreArea) return;
  if (newHighAnimationInst) Log::Warning("We already have a newHighAnimation instance!");
  // Removes the previous celebration, so that two never overlap.
  GameEnding();
  newHighAnimationInst = InstantiateAt(*newHighAnimation, highScoreArea->Position(), highScoreArea.Get());
  newHighAnimationInst->SetActive(true);
  // Waits 3.8 seconds and shrinks for 0.2, which ends just when the object is destroyed after 4.
  Sequence(*newHighAnimationInst)
      .Wait(CELEBRATION_SECONDS - RIBBON_GOES)
      .ScaleTo(*newHighAnimationInst, {0, 0}, RIBBON_GOES, Ease::InQuad);
  newHighAnimationInst->DestroyAfter(CELEBRATION_SECONDS);
}

void GameScore::GameEnding() {
  if (newHighAnimationInst) newHighAnimationInst->Destroy();
  // Cleared at once, so that `IsCelebrating` is false from here on.
  newHighAnimationInst = nullptr;
}

void GameCount::Begin(std::string_view caption) {
  captionText->SetText(caption);
  // Stays empty until the first `SetCount`.
  countText->SetText("");
}

void GameCount::SetCount(double count) {
  countText->SetText(ScoreToString(count));
  // Swells on each call, even if the count is the same, unless it is still swelling.
  Swell(*countText);
}

void GameScorePvE::SetScoreYou(double score) {
  if (!scoreYouText) return Log::Error("scoreYouText not set for GameScore script");
  ShowPoints(*scoreYouText, score);
}

void GameScorePvE::SetScoreBot(double score) {
  if (!scoreBotText) return Log::Error("scoreBotText not set for GameScore script");
  ShowPoints(*scoreBotText, score);
}
