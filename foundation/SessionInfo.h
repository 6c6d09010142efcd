#pragma once

// What the foundation asks of the session tracker, which stands above it.
class SessionInfo {
 public:
  // Seconds since the start without those in which the app was put aside.
  virtual double activeSecondsSinceStartup() const = 0;
  // How many times the app has been started or come back after a long pause, this time included.
  virtual int sessionsCount() const = 0;

  // Null until the tracker has started, and for the whole run when it never does.
  static inline const SessionInfo* instance = nullptr;

 protected:
  ~SessionInfo() = default;
};
