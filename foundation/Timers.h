#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "foundation/Log.h"

// Stopwatches that start when they are created.

// The number of milliseconds after which work counts as slow, and options for reporting it.
struct WorkLimits {
  // -1 uses the limits of the surrounding scope or, if there is none, 600 and 200.
  int limitForError = -1;
  int limitForWarning = -1;
  // Always logs the time as an Info line, however short it was.
  bool logTimeTakenAsInfo = false;
  // The next report measures the time from this one.
  bool resetTimer = false;

  // Uses the limits of `scope` for those that are not set.
  WorkLimits Within(const WorkLimits& scope) const;
};

// Logs an error or a warning if `name` took longer than its limits.
void ReportSlowWork(std::string_view name, std::string_view step, std::int64_t ms, const WorkLimits& limits);

template <class T>
concept TimerI = std::default_initializable<T> && requires(T timer) {
  { timer.Ms() } -> std::convertible_to<std::int64_t>;
  { timer.GetMsAndReset() } -> std::convertible_to<std::int64_t>;
  timer.Reset();
};

// Reports the time that a timer shows.
template <TimerI T>
void ReportSlowWork(std::string_view name, std::string_view step, T& timer, const WorkLimits& limits) {
  ReportSlowWork(name, step, limits.resetTimer ? timer.GetMsAndReset() : timer.Ms(), limits);
}

// Counts all time, including pauses of the app.
class Timer {
 public:
  explicit Timer(std::string fnNamePrefix = "") : fnNamePrefix(std::move(fnNamePrefix)) {}

  std::int64_t Ms() const;
  void Reset() { *this = Timer(fnNamePrefix); }
  std::int64_t GetMsAndReset();
  // Returns true at most once in this number of milliseconds.
  bool BeTrueEvery(int ms);
  std::string ToString() const { return std::to_string(Ms()) + "ms"; }

  void CheckElapsedTime(std::string_view step = "", const WorkLimits& limits = {}) {
    ReportSlowWork(fnNamePrefix, step, *this, limits);
  }

 private:
  static double Now();

  std::string fnNamePrefix;
  double startTime = Now();
};

// Doesn't count pauses of the app, provided that sessions are tracked.
class TimerExcludingAppPauses {
 public:
  explicit TimerExcludingAppPauses(std::string fnNamePrefix = "") : fnNamePrefix(std::move(fnNamePrefix)) {}

  // The time of the clock that these timers read, in seconds.
  static double GetTime();

  std::int64_t Ms() const { return std::int64_t((GetTime() - startTime) * 1000); }
  void SetMs(std::int64_t ms) { startTime = GetTime() - double(ms) / 1000; }
  float Seconds() const { return float(GetTime() - startTime); }
  float TimePassedInSeconds() const { return Seconds(); }
  void SetSeconds(float seconds) { startTime = GetTime() - seconds; }
  void Reset() { startTime = GetTime(); }
  std::int64_t GetMsAndReset();
  // Subtracts time from the measured time.
  void Subtract(float seconds, bool dontGoBelowZero);
  std::string ToString() const { return std::to_string(Ms()) + "ms"; }

  void CheckElapsedTime(std::string_view step = "", const WorkLimits& limits = {}) {
    ReportSlowWork(fnNamePrefix, step, *this, limits);
  }

 private:
  std::string fnNamePrefix;
  double startTime = GetTime();
};

// Like TimerExcludingAppPauses, but it can also be paused itself.
class PausableTimerExcludingAppPauses {
 public:
  explicit PausableTimerExcludingAppPauses(std::string fnNamePrefix = "") : fnNamePrefix(std::move(fnNamePrefix)) {}

  std::int64_t Ms() const { return std::int64_t((Now() - startTime) * 1000); }
  void SetMs(std::int64_t ms) { startTime = Now() - double(ms) / 1000; }
  float TimePassedInSeconds() const { return float(Now() - startTime); }
  void SetSeconds(float seconds) { startTime = Now() - seconds; }
  // Restarts it from zero. Don't call this while it is paused, as it would then count the pause.
  void Reset();
  std::int64_t GetMsAndReset();
  void Pause();
  void Unpause();
  std::string ToString() const { return std::to_string(Ms()) + "ms"; }

  void CheckElapsedTime(std::string_view step = "", const WorkLimits& limits = {}) {
    ReportSlowWork(fnNamePrefix, step, *this, limits);
  }

 private:
  double Now() const;

  std::string fnNamePrefix;
  double startTime = TimerExcludingAppPauses::GetTime();
  double pauseStartTime = 0;
  bool isPausedNow = false;
};

// A countdown that has finished when its timer exceeds the limit.
template <TimerI T>
class CountdownTimer {
 public:
  explicit CountdownTimer(int timeLimitMs) : timeLimitMs(timeLimitMs) {}

  int Limit() const { return timeLimitMs; }
  bool Finished() const { return timer.Ms() > timeLimitMs; }
  // Restarts it. A negative limit keeps the old one.
  void Reset(int newLimitMs = -1) {
    if (newLimitMs >= 0) timeLimitMs = newLimitMs;
    timer.Reset();
  }

 private:
  T timer;
  int timeLimitMs;
};

// Logs with a prefix, and measures the time of a block. At the end it reports slow work, unless this was already done.
//
//   PrefixedLogWithTimer log("LoadLevel");
//   ...
//   log.CheckElapsedTime("parsed");
class PrefixedLogWithTimer : public PrefixedLog {
 public:
  explicit PrefixedLogWithTimer(std::string prefix, WorkLimits limits = {})
      : PrefixedLog(std::move(prefix)), limits(limits) {}
  PrefixedLogWithTimer(const PrefixedLogWithTimer&) = delete;
  ~PrefixedLogWithTimer() {
    if (!timeTakenWasChecked) CheckElapsedTime();
  }

  // For steps of the start-up, which always log their duration.
  static PrefixedLogWithTimer DoStartupProfiling(std::string prefix) {
    return PrefixedLogWithTimer(std::move(prefix),
                                {.limitForError = 14000, .limitForWarning = 7000, .logTimeTakenAsInfo = true});
  }

  std::int64_t Ms() const { return timer.Ms(); }
  std::int64_t GetMsAndReset() { return timer.GetMsAndReset(); }
  void Reset() { timer.Reset(); }

  void CheckElapsedTime(std::string_view step = "", const WorkLimits& stepLimits = {}) {
    timeTakenWasChecked = true;
    timer.CheckElapsedTime(step, stepLimits.Within(limits));
  }

 private:
  TimerExcludingAppPauses timer{Prefix()};
  WorkLimits limits;
  bool timeTakenWasChecked = false;
};
