/*
 * Measures time as the difference between a clock and a stored start, and reports work that
 * exceeds its limits. Timer reads real time, while the others read the session's active seconds if
 * a session is tracked. Pausing and subtracting work by moving the start or freezing the clock
 * reading.
 */
#include "foundation/Timers.h"

#include "engine/base/Clock.h"
#include "foundation/Enforce.h"
#include "foundation/SessionInfo.h"

namespace {
constexpr WorkLimits DEFAULT_LIMITS{.limitForError = 600, .limitForWarning = 200};
}

WorkLimits WorkLimits::Within(const WorkLimits& scope) const {
  WorkLimits filled = *this;
  // Negative means not set: an error limit of 50 alone, within the defaults, gives 50 and 200.
  if (limitForError < 0) filled.limitForError = scope.limitForError;
  if (limitForWarning < 0) filled.limitForWarning = scope.limitForWarning;
  filled.logTimeTakenAsInfo |= scope.logTimeTakenAsInfo;
  return filled;
}

void ReportSlowWork(std::string_view name, std::string_view step, std::int64_t ms, const WorkLimits& given) {
  WorkLimits limits = given.Within(DEFAULT_LIMITS);
  auto line = [&](std::string_view text) {
    std::string line(name);
    if (!step.empty()) line.append(":").append(step);
    return line.append(text).append(std::to_string(ms)).append("ms");
  };
  if (limits.logTimeTakenAsInfo) Log::Info(line(" - Time taken:"));
  // Limits are exclusive, and only the more severe line is written: by default 601 ms is slowness,
  // 201 a warning, and 200 nothing.
  if (ms > limits.limitForError) {
    Log::Slowness(line(" - Function took way too long! - time taken:"));
  } else if (ms > limits.limitForWarning) {
    Log::Warning(line(" - Function took too long! - time taken:"));
  }
}

double Timer::Now() { return Clock::Get().RealTime(); }

std::int64_t Timer::Ms() const { return std::int64_t((Now() - startTime) * 1000); }

std::int64_t Timer::GetMsAndReset() {
  std::int64_t ms = Ms();
  Reset();
  return ms;
}

bool Timer::BeTrueEvery(int ms) {
  if (Ms() < ms) return false;
  // The next period starts now, not when the last was due: with 100 ms, a call at 130 makes the
  // next one true from 230.
  Reset();
  return true;
}

double TimerExcludingAppPauses::GetTime() {
  return SessionInfo::instance ? SessionInfo::instance->activeSecondsSinceStartup() : Clock::Get().RealTime();
}

std::int64_t TimerExcludingAppPauses::GetMsAndReset() {
  std::int64_t ms = Ms();
  Reset();
  return ms;
}

void TimerExcludingAppPauses::Subtract(float seconds, bool dontGoBelowZero) {
  // A later start means less time: 3 seconds minus 5 gives -2, which the reset turns into 0.
  startTime += seconds;
  if (dontGoBelowZero && Seconds() < 0) Reset();
}

double PausableTimerExcludingAppPauses::Now() const {
  // Without a session tracker, the timer's own pauses still work, but those of the app are counted as time.
  Enforce::NotNull(SessionInfo::instance, "pauses of the app are counted");
  if (!isPausedNow) return TimerExcludingAppPauses::GetTime();
  Enforce::GreaterThanOrEqual(TimerExcludingAppPauses::GetTime(), pauseStartTime);
  return pauseStartTime;
}

void PausableTimerExcludingAppPauses::Reset() {
  startTime = Now();
  isPausedNow = false;
}

std::int64_t PausableTimerExcludingAppPauses::GetMsAndReset() {
  std::int64_t ms = Ms();
  Reset();
  return ms;
}

void PausableTimerExcludingAppPauses::Pause() {
  if (!Enforce::False(isPausedNow)) return;
  // Must be read before the flag is set, as Now() then returns this stored value.
  pauseStartTime = Now();
  isPausedNow = true;
}

void PausableTimerExcludingAppPauses::Unpause() {
  if (!Enforce::True(isPausedNow)) return;
  // Cleared first so that Now() reads the running clock. Started at 10, paused at 14 and resumed
  // at 20, the start moves to 16 and the timer still shows 4.
  isPausedNow = false;
  startTime += Now() - pauseStartTime;
}
