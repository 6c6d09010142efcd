#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Math.h"

// The place of the last tap that had an effect. It is used to ignore the second half of a double tap, as something else
// may lie there by then.
class LastTap {
 public:
  void Set(Vec2 newPlace) {
    place = newPlace;
    time = Clock::Get().Time();
  }
  // Whether a touch at the given place, at this moment, is the second half of a double tap.
  bool IsDoubledAt(Vec2 touch, float reach) const {
    constexpr double SECONDS = 0.5;
    return Clock::Get().Time() - time < SECONDS && (touch - place).Length() < reach;
  }

 private:
  Vec2 place;
  double time = -1;
};
