#pragma once

#include "shell/gameview/GameScore.h"

// The best that the player can reach next.
struct NextBest {
  GameScore::Period period;
  double target;
};

// The bests already include the current score. A period is skipped if the score has reached its best, or if the next
// longer period has the same best.
constexpr NextBest FindNextBest(double score, double today, double week, double allTime) {
  NextBest next{GameScore::Period::Today, today};
  if (score >= today || week == today) next = {GameScore::Period::ThisWeek, week};
  if (score >= next.target || allTime == next.target) next = {GameScore::Period::AllTime, allTime};
  return next;
}
