#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Multicast.h"
#include "engine/core/Routine.h"
#include "foundation/ModelBase.h"
#include "foundation/StateMachine.h"
#include "services/AnalyticsService.h"
#include "services/ErrorNews.h"

// Starts the analytics service once for everything that needs it, and adds the log to the crash reports.
class FirebaseWrapper : public ModelBase {
 public:
  using Callback = std::function<void(bool success)>;

  FirebaseWrapper() : ModelBase("FirebaseWrapper", std::nullopt) {}
  ~FirebaseWrapper() override;
  FirebaseWrapper(const FirebaseWrapper&) = delete;
  static FirebaseWrapper& instance();

  // Calls back once, with whether the service can be used. Only the first call starts it.
  void Initialize(Callback callback = nullptr);
  // Raised once, with whether the service can be used.
  Multicast<bool> OnReady;
  bool ready() const { return stateMachine.state() == State::Ready; }
  bool initializing() const {
    return stateMachine.IsIn({State::Checking, State::Fixing, State::Checking2, State::GetReference});
  }

  // The service, once it can be used; null before.
  AnalyticsService* app() const { return ready() ? &AnalyticsService::Get() : nullptr; }
  // The number of runs in which it was started, including this one.
  int initializeCount = 0;

  // From now on, errors, warnings and Info lines are added to the crash reports. They are queued until the service is
  // ready.
  void EarlyInitializeLog();

  void Load() override { initializeCount = GetPrefInt(INITIALIZE_COUNT_PREF, 0); }
  void Save() override;

 private:
  static constexpr std::string_view INITIALIZE_COUNT_PREF = "initializeCount";

  enum class State { Blank, Checking, Fixing, Checking2, GetReference, Ready, Failed };
  struct MessageQueueItem {
    LocalTime time;
    // Empty for an exception.
    std::string message;
    // With the stack trace; empty unless it is an error or an exception.
    std::string error;
  };

  static Routine CheckDependencies();
  void TriggerReady(bool success, const std::string& trackingKey);
  void HandleEngineLog(const EngineLog::Entry& entry);
  void Take(std::string message, std::string error = "");
  void Pass(const std::string& line, const MessageQueueItem& item);

  StateMachine<State> stateMachine{State::Blank};

  std::vector<MessageQueueItem> messageQueue;
  ErrorNews errors;
  bool outOfFreeTouchesLogged = false;
  bool isPassing = false;
  int lineSubscription = 0, engineSubscription = 0;
};
