#include "services/FirebaseWrapper.h"

#include <fmt/format.h>

#include "engine/base/Math.h"
#include "foundation/Container.h"
#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"
#include "foundation/Waiting.h"
#include "services/Answer.h"
#include "services/SharedTracking.h"

namespace {

// The number of log lines that are kept until the service is ready. Later ones are dropped, as the first ones say the
// most about a failed start.
constexpr std::size_t LONGEST_QUEUE = 500;
constexpr float SECONDS_TO_WAIT_FOR_TRACKING = 300;
// The pause after each answer of the service, so that no two of its steps happen in the same frame.
constexpr float SECONDS_TO_SETTLE = 0.1f;

Routine TrackInstallState(std::string state, int initializeCount) {
  co_await SharedTracking::WaitForInitializedCo(SECONDS_TO_WAIT_FOR_TRACKING);
  SharedTracking::TrackFirebaseInstallState(state, initializeCount);
}

// The id itself is not logged, as the log is sent with the crash reports.
Routine AskForInstallationId() {
  Answer<std::optional<std::string>> id;
  AnalyticsService::Get().GetInstallationId(id.Callback());
  co_await id.Arrives();
  Log::Info(std::string("Firebase Installation ID: ") + (*id ? "Received" : "Cancelled"));
}

}  // namespace

FirebaseWrapper& FirebaseWrapper::instance() { return Container::instance().GetOrMake<FirebaseWrapper>(); }

FirebaseWrapper::~FirebaseWrapper() {
  Log::MessageAppender.Remove(lineSubscription);
  if (engineSubscription) EngineLog::Unsubscribe(engineSubscription);
}

void FirebaseWrapper::Save() {
  SetPrefInt(INITIALIZE_COUNT_PREF, initializeCount);
  ModelBase::Save();
}

// ---- Start ----

void FirebaseWrapper::Initialize(Callback callback) {
  if (callback && stateMachine.IsIn({State::Ready, State::Failed})) {
    // The callback is called at once. Its exceptions are caught, like those of the callbacks that had to wait.
    return ThreadUtil::RunOnMainThread([=, this] { callback(ready()); });
  }
  if (callback) OnReady.Add(std::move(callback));
  if (stateMachine.state() != State::Blank) return;
  stateMachine.Transition(State::Blank, State::Checking);
  Load();
  CountUp(initializeCount);
  Save();
  ThreadUtil::StartCoroutine(CheckDependencies());
}

Routine FirebaseWrapper::CheckDependencies() {
  AnalyticsService& service = AnalyticsService::Get();
  StateMachine<State>& stateMachine = instance().stateMachine;
  Log::Info("FirebaseWrapper: CheckDependencies");
  Answer<std::string> missing;
  service.Check(missing.Callback());
  co_await missing.Arrives();
  co_await RealSeconds(SECONDS_TO_SETTLE);
  std::string trackingKey = "OK";
  if (missing->empty()) {
    stateMachine.Transition(State::Checking, State::GetReference);
  } else {
    stateMachine.Transition(State::Checking, State::Fixing);
    Log::Info("FirebaseWrapper: FixDepenencies");
    Answer<bool> isRepaired;
    service.Repair(isRepaired.Callback());
    co_await isRepaired.Arrives();
    co_await RealSeconds(SECONDS_TO_SETTLE);

    stateMachine.Transition(State::Fixing, State::Checking2);
    Log::Info("FirebaseWrapper: CheckDependencies again");
    Answer<std::string> stillMissing;
    service.Check(stillMissing.Callback());
    co_await stillMissing.Arrives();
    co_await RealSeconds(SECONDS_TO_SETTLE);
    if (!stillMissing->empty()) {
      stateMachine.Transition(State::Checking2, State::Failed);
      Log::Error("Could not resolve all Firebase dependencies: " + *stillMissing);
      instance().TriggerReady(false, "Failed");
      co_return;
    }
    stateMachine.Transition(State::Checking2, State::GetReference);
    trackingKey = "Fixed";
  }
  stateMachine.Transition(State::GetReference, State::Ready);
  instance().TriggerReady(true, trackingKey);
}

void FirebaseWrapper::TriggerReady(bool success, const std::string& trackingKey) {
  for (const MessageQueueItem& item : std::exchange(messageQueue, {})) {
    if (!success) break;
    std::int64_t second = (item.time - std::chrono::floor<std::chrono::days>(item.time)).count();
    Pass(fmt::format("{} (queued at {:02}:{:02}:{:02})", item.message, second / 3600, second / 60 % 60, second % 60),
         item);
  }
  Log::Info("FirebaseWrapper ready: " + trackingKey);
  DelegateUtil::Invoke(OnReady, success);
  ThreadUtil::StartCoroutine(TrackInstallState(trackingKey, initializeCount));
  if (success) ThreadUtil::StartCoroutine(AskForInstallationId());
}

// ---- Log ----

void FirebaseWrapper::EarlyInitializeLog() {
  if (engineSubscription) return;
  lineSubscription = Log::MessageAppender.Add([](Log::Type type, const std::string& line) {
    if (type == Log::Type::Info) instance().Take(line);
  });
  // This gets all warnings and errors, including those of the engine itself.
  engineSubscription = EngineLog::Subscribe([](const EngineLog::Entry& entry) { instance().HandleEngineLog(entry); });
}

void FirebaseWrapper::HandleEngineLog(const EngineLog::Entry& entry) {
  if (entry.type == EngineLog::Type::Plain) return;
  // An exception is reported, but not added as a line.
  Take(entry.type == EngineLog::Type::Exception ? "" : entry.text,
       entry.type == EngineLog::Type::Warning ? "" : entry.text + "\n" + entry.stackTrace);
}

void FirebaseWrapper::Take(std::string message, std::string error) {
  MessageQueueItem taken{Clock::Get().LocalNow(), std::move(message), std::move(error)};
  ThreadUtil::RunOnMainThread([item = std::move(taken)]() mutable {
    FirebaseWrapper& self = instance();
    if (item.message == "Out of free touches!") {
      if (std::exchange(self.outOfFreeTouchesLogged, true)) return;
      item.message += " (LOGGED ONLY ONCE!)";
    }
    if (self.app()) {
      self.Pass(item.message, item);
    } else if (self.stateMachine.state() != State::Failed && self.messageQueue.size() < LONGEST_QUEUE) {
      self.messageQueue.push_back(std::move(item));
    }
  });
}

void FirebaseWrapper::Pass(const std::string& line, const MessageQueueItem& item) {
  // Errors in this method are not passed on, as that would never end.
  if (std::exchange(isPassing, true)) return;
  try {
    if (!item.message.empty()) app()->LogLine(line);
    if (!item.error.empty() && errors.IsNews(item.error.substr(0, item.error.find('\n')))) {
      app()->ReportError(item.error);
    }
  } catch (...) {
    Log::CurrentException();
  }
  isPassing = false;
}
