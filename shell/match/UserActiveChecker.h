#pragma once

#include "foundation/Timers.h"

// Tells whether the user touches the screen, or did so a moment ago. Ask it in every frame: it sees only the touches of
// the frames in which it is asked.
class UserActiveChecker {
 public:
  explicit UserActiveChecker(int activityThresholdMs = 2000) : activityThresholdMs(activityThresholdMs) {}

  // True, too, until the first touch has ended.
  bool IsActive();

 private:
  TimerExcludingAppPauses timeSinceLastTouch;
  bool lastTouchWasTouchEnded = false;
  int activityThresholdMs;
  bool hadAnyTouch = false;
};
