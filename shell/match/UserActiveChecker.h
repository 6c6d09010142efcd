#pragma once

#include "foundation/Timers.h"

// Tells whether the user is touching the screen, or did so a moment ago. Call it in every frame, as it only notices
// touches in the frames in which it is called.
class UserActiveChecker {
 public:
  explicit UserActiveChecker(int activityThresholdMs = 2000) : activityThresholdMs(activityThresholdMs) {}

  // Also true until the first touch has ended.
  bool IsActive();

 private:
  TimerExcludingAppPauses timeSinceLastTouch;
  bool lastTouchWasTouchEnded = false;
  int activityThresholdMs;
  bool hadAnyTouch = false;
};
