#pragma once

#include <chrono>
#include <cstdint>

// Moments of the calendar, down to year 1. A type of its own for each keeps the zones apart.
using UtcTime = std::chrono::sys_seconds;
using LocalTime = std::chrono::local_seconds;

// The first moment of year 1, stored where something has not happened yet.
constexpr UtcTime NEVER{std::chrono::sys_days{std::chrono::year{1} / 1 / 1}};
constexpr LocalTime NEVER_LOCAL{std::chrono::local_days{std::chrono::year{1} / 1 / 1}};

// All time in the app comes from here, so that tests can play an hour in a millisecond.
class Clock {
 public:
  static Clock& Get();

  // Game time in seconds: constant within a frame, scaled, standing still while `timeScale` is 0.
  double Time() const { return time; }
  float DeltaTime() const { return deltaTime; }
  // Real seconds since the start, read anew at every call; it runs on while the app is paused.
  double RealTime() const;
  // Real time as it was when the frame began, and what passed since the one before (at most 1/3 s).
  double FrameRealTime() const { return frameRealTime; }
  float UnscaledDeltaTime() const { return unscaledDeltaTime; }
  std::uint64_t Frame() const { return frame; }

  UtcTime UtcNow() const;
  LocalTime LocalNow() const { return ToLocal(UtcNow()); }
  // What the clocks here showed at another moment.
  LocalTime ToLocal(UtcTime utc) const;

  float timeScale = 1;

  // Starts the next frame: reads real time and moves game time on by the scaled difference.
  void BeginFrame();

  // From now on real time moves only through Advance.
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
