#pragma once

#include "foundation/ModelBase.h"
#include "foundation/SessionInfo.h"
#include "services/SharedTracking.h"

// Counts sessions and active days, and keeps the clock that stands still while the app is put aside.
//
// Who comes back within five minutes goes on with the session.
class SessionTracking final : public ModelBase, public ITracking, public SessionInfo {
 public:
  SessionTracking() : ModelBase("SessionTracking", std::nullopt) {}
  ~SessionTracking() override;
  SessionTracking(const SessionTracking&) = delete;

  // The one that has been started; null before.
  static inline SessionTracking* instance = nullptr;

  bool trackIfSandboxBroken() const override { return true; }
  // Throws when another one has been started.
  void Initialize() override;

  double activeSecondsSinceStartup() const override;
  // In whole seconds, without the pauses.
  int sessionLength() const;
  UtcTime sessionStartedAt() const { return startedAt; }
  int sessionsCount() const override { return sessions; }
  int activeDaysInARow() const { return daysInARow; }
  int totalDaysActive() const { return daysActive; }
  // Calendar days between this session and the one before.
  int daysSinceLastSession() const { return daysSinceLast; }
  double pausedSecondsSinceStartup() const { return pausedSeconds; }

  void Load() override;
  void Save() override;

 private:
  void OnAppPause(bool paused);
  void Pause();
  void Resume();
  void HandleSessionStart();

  // Stored. The end is only known while the app is put aside.
  UtcTime startedAt = NEVER, sessionEndedAt = NEVER;
  int daysInARow = 0, daysActive = 0, sessions = 0;

  std::optional<double> pausedAtRealtimeSinceStartup;
  double pausedSeconds = 0;
  int daysSinceLast = 0;
  int subscription = 0;
};
