#pragma once

#include "foundation/ModelBase.h"
#include "foundation/SessionInfo.h"
#include "services/SharedTracking.h"

// Counts sessions and active days, and provides a clock that stops while the app is paused.
//
// If the player returns within five minutes, the session continues.
class SessionTracking final : public ModelBase, public ITracking, public SessionInfo {
 public:
  SessionTracking() : ModelBase("SessionTracking", std::nullopt) {}
  ~SessionTracking() override;
  SessionTracking(const SessionTracking&) = delete;

  // The instance that was initialised; null before that.
  static inline SessionTracking* instance = nullptr;

  bool trackIfSandboxBroken() const override { return true; }
  // Throws if another instance was already initialised.
  void Initialize() override;

  double activeSecondsSinceStartup() const override;
  // In whole seconds, without the pauses.
  int sessionLength() const;
  UtcTime sessionStartedAt() const { return startedAt; }
  int sessionsCount() const override { return sessions; }
  int activeDaysInARow() const { return daysInARow; }
  int totalDaysActive() const { return daysActive; }
  // Calendar days between this session and the one before; 0 if the session has continued after a restart.
  int daysSinceLastSession() const { return daysSinceLast; }
  double pausedSecondsSinceStartup() const { return pausedSeconds; }

  void Load() override;
  void Save() override;

 private:
  void OnAppPause(bool paused);
  void Pause();
  void Resume();
  void HandleSessionStart();

  // These are stored. The end of a session is only known while the app is paused.
  UtcTime startedAt = NEVER, sessionEndedAt = NEVER;
  int daysInARow = 0, daysActive = 0, sessions = 0;

  std::optional<double> pausedAtRealtimeSinceStartup;
  double pausedSeconds = 0;
  int daysSinceLast = 0;
  int subscription = 0;
};
