#pragma once

#include <chrono>
#include <cstdint>

// Dates and times since year 1. UTC and local time have separate types, so that they can't be mixed up.
using UtcTime = std::chrono::sys_seconds;
using LocalTime = std::chrono::local_seconds;

// The start of year 1 stands for something that has not happened yet.
constexpr UtcTime NEVER{std::chrono::sys_days{std::chrono::year{1} / 1 / 1}};
constexpr LocalTime NEVER_LOCAL{std::chrono::local_days{std::chrono::year{1} / 1 / 1}};

// The source of all time in the app, so that tests can play an hour in a millisecond.
class Clock {
 public:
  static Clock& Get();

  // Game time in seconds. It is constant within a frame, scaled, and stands still while `timeScale` is 0.
  double Time() const { return time; }
  float DeltaTime() const { return deltaTime; }
  // Real seconds since the start, which also pass within a frame and while the app is paused.
  double RealTime() const;
  // The real time at which the frame began, and the time since the previous frame (at most 1/3 s).
  double FrameRealTime() const { return frameRealTime; }
  float UnscaledDeltaTime() const { return unscaledDeltaTime; }
  std::uint64_t Frame() const { return frame; }

  UtcTime UtcNow() const;
  LocalTime LocalNow() const { return ToLocal(UtcNow()); }
  // The local time at a given moment.
  LocalTime ToLocal(UtcTime utc) const;

  float timeScale = 1;

  // Starts the next frame: reads the real time and advances the game time by the scaled difference.
  void BeginFrame();

  // From now on real time passes only through Advance.
  void DriveByHand(UtcTime now);
  bool IsDrivenByHand() const { return byHand; }
  void Advance(double seconds) { manualTime += seconds; }
  // How far local time is ahead of UTC while driven by hand.
  std::chrono::seconds manualZone{0};

 private:
  using Steady = std::chrono::steady_clock;

  Steady::time_point start = Steady::now();
  bool byHand = false;
  double manualTime = 0;
  UtcTime manualStart = NEVER;

  double time = 0;
  double frameRealTime = 0;
  float deltaTime = 0;
  float unscaledDeltaTime = 0;
  std::uint64_t frame = 0;
};
