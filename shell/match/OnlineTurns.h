#pragma once

#include "shell/match/LevelController.h"

// In an online match each turn has a limit, after which the level hears TurnTimerCompleted. In all other matches these
// do nothing, and the app never starts an online one.
namespace OnlineTurns {

// Makes the timer ready, and room for it.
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
