#pragma once

// The foundation's interface to the session tracker, which is in a room that the foundation must not include.
class SessionInfo {
 public:
  // Seconds since the start, without those in which the app was paused.
  virtual double activeSecondsSinceStartup() const = 0;
  // How often the app was started or resumed after a long pause, including this time.
  virtual int sessionsCount() const = 0;

  // Null until the tracker has started.
  static inline const SessionInfo* instance = nullptr;

 protected:
  ~SessionInfo() = default;
};
