/*
 * Derives activity from the current touches or, without any, from the time since the last one and
 * whether it had ended.
 */
#include "shell/match/UserActiveChecker.h"

#include "engine/input/Input.h"
#include "foundation/Log.h"

bool UserActiveChecker::IsActive() {
  std::span<const Touch> touches = Input::Get().Touches();
  if (!touches.empty()) {
    hadAnyTouch = true;
    timeSinceLastTouch.Reset();
    lastTouchWasTouchEnded = touches.back().IsOver();
    return true;
  }
  bool isActive = timeSinceLastTouch.Ms() <= activityThresholdMs || !lastTouchWasTouchEnded;
  // isActive is already computed, so this call still returns true and only the next one uses the
  // corrected flag.
  if (hadAnyTouch && !lastTouchWasTouchEnded && timeSinceLastTouch.Ms() > 40000) {
    Log::Warning(
        "UserActiveChecker #INTERSTITIAL- >40s since last touch, but lastTouchWasTouchEnded false - setting it to "
        "true...");
    lastTouchWasTouchEnded = true;
  }
  return isActive;
}
