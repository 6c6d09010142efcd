#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "foundation/Log.h"

// Stopwatches that run from their construction.

// From how many milliseconds on work counts as slow, and what else a report of it does.
struct WorkLimits {
  // -1 leaves a limit to the scope that reports; without one it is 600 and 200.
  int limitForError = -1;
  int limitForWarning = -1;
  // Writes the time taken as an Info line, however short it was.
  bool logTimeTakenAsInfo = false;
  // The next report counts from this one.
  bool resetTimer = false;

  // With the limits of `scope` where these leave them open.
  WorkLimits Within(const WorkLimits& scope) const;
};

// Writes an error or a warning when `name` took longer than its limits.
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

// Counts everything, also the time in which the app was put aside.
class Timer {
 public:
  explicit Timer(std::string fnNamePrefix = "") : fnNamePrefix(std::move(fnNamePrefix)) {}

  std::int64_t Ms() const;
  void Reset() { *this = Timer(fnNamePrefix); }
  std::int64_t GetMsAndReset();
  // True at most once in so many milliseconds.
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

// Stands still while the app is put aside, as long as sessions are tracked.
class TimerExcludingAppPauses {
 public:
  explicit TimerExcludingAppPauses(std::string fnNamePrefix = "") : fnNamePrefix(std::move(fnNamePrefix)) {}

  // The clock that it reads, in seconds.
  static double GetTime();

  std::int64_t Ms() const { return std::int64_t((GetTime() - startTime) * 1000); }
  void SetMs(std::int64_t ms) { startTime = GetTime() - double(ms) / 1000; }
  float Seconds() const { return float(GetTime() - startTime); }
  float TimePassedInSeconds() const { return Seconds(); }
  void SetSeconds(float seconds) { startTime = GetTime() - seconds; }
  void Reset() { startTime = GetTime(); }
  std::int64_t GetMsAndReset();
  // Takes time off what it shows.
  void Subtract(float seconds, bool dontGoBelowZero);
  std::string ToString() const { return std::to_string(Ms()) + "ms"; }

  void CheckElapsedTime(std::string_view step = "", const WorkLimits& limits = {}) {
    ReportSlowWork(fnNamePrefix, step, *this, limits);
  }

 private:
  std::string fnNamePrefix;
  double startTime = GetTime();
};

// The same clock with a pause of its own.
class PausableTimerExcludingAppPauses {
 public:
  explicit PausableTimerExcludingAppPauses(std::string fnNamePrefix = "") : fnNamePrefix(std::move(fnNamePrefix)) {}

  std::int64_t Ms() const { return std::int64_t((Now() - startTime) * 1000); }
  void SetMs(std::int64_t ms) { startTime = Now() - double(ms) / 1000; }
  float TimePassedInSeconds() const { return float(Now() - startTime); }
  void SetSeconds(float seconds) { startTime = Now() - seconds; }
  // Runs again from zero.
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

// Is finished once its timer shows more than the limit.
template <TimerI T>
class CountdownTimer {
 public:
  explicit CountdownTimer(int timeLimitMs) : timeLimitMs(timeLimitMs) {}

  int Limit() const { return timeLimitMs; }
  bool Finished() const { return timer.Ms() > timeLimitMs; }
  // Begins anew; a negative limit keeps the old one.
  void Reset(int newLimitMs = -1) {
    if (newLimitMs >= 0) timeLimitMs = newLimitMs;
    timer.Reset();
  }

 private:
  T timer;
  int timeLimitMs;
};

// Logs with a prefix and times the block it stands in: at its end slow work is reported, unless that was done before.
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

  // For a step of the start-up, which always tells how long it took.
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
