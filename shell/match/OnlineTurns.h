#pragma once

#include "shell/match/LevelController.h"

// In online matches each turn has a time limit, after which TurnTimerCompleted is called on the controller. In all
// other matches these functions do nothing. The app currently has no online matches.
namespace OnlineTurns {

// Prepares the timer, and makes room for it.
inline void Prepare(const LevelController& level) {
  if (!level.playingOnlineMode()) return;
  GameView::Present().PrepareTurnTimer();
  GameView::Present().PlaceUIScoreAtTopCenter();
  GameView::Present().PlaceUIExitAtBottomCenter();
}

inline void Stop(const LevelController& level) {
  if (level.playingOnlineMode()) GameView::Present().StopTurnTimer();
}

inline void Start(LevelController& level, Player player) {
  if (!level.playingOnlineMode()) return;
  Stop(level);
  GameView::Present().StartTurnTimer(player, level.turnDuration, [level = Ref(level)] {
    if (level) level->TurnTimerCompleted();
  });
}

}  // namespace OnlineTurns
