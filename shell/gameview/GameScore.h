#pragma once

#include "engine/ui/Graphic.h"
#include "shell/match/Player.h"

// A score as shown to players: "12,480", and "1,234K" from a million on.
std::string ScoreToString(double score);

// The score of a single-player game, or the number of games won in a row, with the next best to beat.
class GameScore : public Component {
 public:
  enum class Period { Today, ThisWeek, AllTime };

  Ref<Label> difficultyText, scoreText;
  // Arranged in a vertical strip, of which one row is visible.
  Ref<Label> highScoreTodayText, highScoreWeeklyText, highScoreAllTimeText;
  Ref<SceneObject> highScorePeriodVerticalLayout;
  float heightOfEachPeriod = 33;
  float scrollTime = 0.3f;
  // Copied into the area whenever the player reaches a new best.
  Ref<SceneObject> newHighAnimation, highScoreArea;
  // Shown next to a streak.
  Ref<SceneObject> streakIcon;

  void SetIsStreak(bool streak);
  void SetDifficulty(Difficulty difficulty);
  enum class Moment { Start, Game };
  // During a game, adding points is animated.
  void SetScore(double score, Moment moment);
  void InitHighScores(double today, double thisWeek, double allTime);
  // Sets the next best to beat, to which the strip moves. During a game, each best is celebrated when the score exceeds
  // it, unless there was none to beat.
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

// A neutral count, such as of moves, with a caption above it.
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
