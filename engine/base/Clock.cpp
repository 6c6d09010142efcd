#include "engine/base/Clock.h"

#include <algorithm>
#include <cmath>
#include <ctime>

namespace {
// After a stall the game continues where it was instead of jumping ahead.
constexpr double LONGEST_FRAME = 1.0 / 3;
}  // namespace

Clock& Clock::Get() {
  static Clock clock;
  return clock;
}

double Clock::RealTime() const {
  return byHand ? manualTime : std::chrono::duration<double>(Steady::now() - start).count();
}

void Clock::BeginFrame() {
  double now = RealTime();
  unscaledDeltaTime = float(std::clamp(now - frameRealTime, 0.0, LONGEST_FRAME));
  deltaTime = unscaledDeltaTime * timeScale;
  frameRealTime = now;
  time += deltaTime;
  ++frame;
}

void Clock::DriveByHand(UtcTime now) {
  // Starts at a whole second, so that a test hardly depends on how long earlier tests took. Time that has passed before
  // this call doesn't count for the next frame.
  manualTime = frameRealTime = std::ceil(RealTime());
  byHand = true;
  manualStart = now - std::chrono::seconds(std::int64_t(manualTime));
}

UtcTime Clock::UtcNow() const {
  if (byHand) return manualStart + std::chrono::seconds(std::int64_t(manualTime));
  return std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now());
}

LocalTime Clock::ToLocal(UtcTime utc) const {
  std::chrono::seconds zone = manualZone;
  if (!byHand) {
    std::time_t seconds = utc.time_since_epoch().count();
    std::tm local{};
    localtime_r(&seconds, &local);
    zone = std::chrono::seconds(local.tm_gmtoff);
  }
  return LocalTime{utc.time_since_epoch() + zone};
}
