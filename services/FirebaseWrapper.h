#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/EngineLog.h"
#include "engine/core/Routine.h"
#include "foundation/ModelBase.h"

// Starts the analytics service once for all who need it, and hands the log to the crash reports.
class FirebaseWrapper : public ModelBase {
 public:
  using Callback = std::function<void(bool success)>;

  FirebaseWrapper() : ModelBase("FirebaseWrapper", std::nullopt) {}
  ~FirebaseWrapper() override;
  FirebaseWrapper(const FirebaseWrapper&) = delete;
  static FirebaseWrapper& instance();

  // Calls back once, with whether the service can be used. Only the first call starts it.
  void Initialize(Callback callback);
  bool ready() const { return state == State::Ready; }
  bool initializing() const { return state == State::Starting; }

  // From here on errors, warnings and Info lines go to the crash reports, as soon as these are there.
  void EarlyInitializeLog();

  void Load() override { initializeCount = GetPrefInt("initializeCount", 0); }
  void Save() override;

 private:
  enum class State { Blank, Starting, Ready, Failed };
  struct Message {
    LocalTime time;
    std::string text;
    bool isError;
  };

  static Routine Start();
  void Finish(bool success, const std::string& trackingKey);
  void OnEngineLog(const EngineLog::Entry& entry);
  void Take(std::string text, bool isError);
  void Pass(const std::string& line, const Message& message);

  State state = State::Blank;
  std::vector<Callback> onReady;
  // In how many runs it has been started.
  int initializeCount = 0;

  std::vector<Message> messageQueue;
  bool outOfFreeTouchesLogged = false;
  bool isPassing = false;
  int lineSubscription = 0, engineSubscription = 0;
};
