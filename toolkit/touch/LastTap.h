#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Math.h"

// Where the last tap fell that did something, so that the second half of a double tap does nothing more: by then
// something else may lie there.
class LastTap {
 public:
  void Set(Vec2 newPlace) {
    place = newPlace;
    time = Clock::Get().Time();
  }
  // Whether a touch there, at this moment, is the second half.
  bool IsDoubledAt(Vec2 touch, float reach) const {
    constexpr double SECONDS = 0.5;
    return Clock::Get().Time() - time < SECONDS && (touch - place).Length() < reach;
  }

 private:
  Vec2 place;
  double time = -1;
};
