#pragma once

#include "engine/ui/Graphic.h"
#include "shell/match/Player.h"

// A score as players read it: "12,480", and from a million on "1,234K".
std::string ScoreToString(double score);

// The score of a game for one, or how many games were won in a row, with the best that comes next to beat.
class GameScore : public Component {
 public:
  enum class Period { Today, ThisWeek, AllTime };

  Ref<Label> difficultyText, scoreText;
  // One above the other in a strip, of which one row is seen.
  Ref<Label> highScoreTodayText, highScoreWeeklyText, highScoreAllTimeText;
  Ref<SceneObject> highScorePeriodVerticalLayout;
  float heightOfEachPeriod = 33;
  float scrollTime = 0.3f;
  // Copied to its place whenever the player reaches a new best.
  Ref<SceneObject> newHighAnimation, highScoreArea;
  // Seen beside a streak.
  Ref<SceneObject> streakIcon;

  void SetIsStreak(bool streak);
  void SetDifficulty(Difficulty difficulty);
  enum class Moment { Start, Game };
  // In the course of a game, points that are added can be seen to come.
  void SetScore(double score, Moment moment);
  void InitHighScores(double today, double thisWeek, double allTime);
  // The best to reach next. In the course of a game, the strip moves there, and each best is celebrated when the score
  // passes it, unless there was none to beat.
  void SetHighScore(double highScore, Period period, Moment moment, bool hasBestToBeat);
  bool IsCelebrating() const { return bool(newHighAnimationInst); }
  void GameEnding();

 private:
  Ref<Label>& Row(Period period);
  void WriteRow(Period period, double highScore);
  void Celebrate();

  std::optional<double> lastSetScore;
  double bestToPass = 0;
  bool haveReachedAllTimeHigh = false;
  std::optional<Period> lastPeriod;
  bool isStreak = false;
  Ref<SceneObject> newHighAnimationInst;
};

// A number that is neither good nor bad, below the word for what it counts.
class GameCount : public Component {
 public:
  Ref<Label> captionText, countText;

  void Begin(std::string_view caption);
  void SetCount(double count);
};

// The player's score and the computer's.
class GameScorePvE : public Component {
 public:
  Ref<Label> scoreYouText, scoreBotText;

  void SetScoreYou(double score);
  void SetScoreBot(double score);
  void SetScore(double score, Player player) { player == Player::RED ? SetScoreYou(score) : SetScoreBot(score); }
};
