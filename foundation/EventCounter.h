#pragma once

#include <cstdint>
#include <limits>
#include <optional>

#include "foundation/RunningStatistics.h"
#include "foundation/Timers.h"

// Counts events and remembers when the last 16 of them happened.
class EventCounter {
 public:
  void AddEvent() {
    ++Count;
    LastTime = Timer();
    lastTimes.Add(Timer());
  }

  // Milliseconds since the last event, or the largest possible number if there was none.
  std::int64_t LastTimeMsOrMax() const { return LastTime ? LastTime->Ms() : NEVER_MS; }
  // Milliseconds since the event that was followed by n others, or the largest possible number if it is not among the
  // last 16.
  std::int64_t TimeMsOrMaxForNBack(std::size_t n) const {
    return n < lastTimes.Count() ? lastTimes[lastTimes.Count() - 1 - n].Ms() : NEVER_MS;
  }

  int Count = 0;
  std::optional<Timer> LastTime;

 private:
  static constexpr std::int64_t NEVER_MS = std::numeric_limits<std::int64_t>::max();

  RollingWindow<Timer> lastTimes{16};
};
