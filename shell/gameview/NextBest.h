#pragma once

#include "shell/gameview/GameScore.h"

// The best that the player can reach next.
struct NextBest {
  GameScore::Period period;
  double target;
};

// The bests already include the present score, so a period whose best equals it is over, and the next longer one comes.
constexpr NextBest FindNextBest(double score, double today, double week, double allTime) {
  NextBest next{GameScore::Period::Today, today};
  if (score >= today || week == today) next = {GameScore::Period::ThisWeek, week};
  if (score >= next.target || allTime == next.target) next = {GameScore::Period::AllTime, allTime};
  return next;
}
