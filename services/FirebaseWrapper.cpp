#include "services/FirebaseWrapper.h"

#include <fmt/format.h>

#include "engine/base/Math.h"
#include "foundation/Container.h"
#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"
#include "services/AnalyticsService.h"
#include "services/Answer.h"
#include "services/SharedTracking.h"

namespace {

// The first lines tell the most about a failed start.
constexpr std::size_t LONGEST_QUEUE = 500;
constexpr float SECONDS_TO_WAIT_FOR_TRACKING = 300;

Routine TrackInstallState(std::string state, int initializeCount) {
  co_await SharedTracking::WaitForInitializedCo(SECONDS_TO_WAIT_FOR_TRACKING);
  SharedTracking::TrackFirebaseInstallState(state, initializeCount);
}

// The id itself stays out of the log, which goes to the crash reports.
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
  SetPrefInt("initializeCount", initializeCount);
  ModelBase::Save();
}

// ---- Start ----

void FirebaseWrapper::Initialize(Callback callback) {
  if (state == State::Ready || state == State::Failed) return callback(ready());
  onReady.push_back(std::move(callback));
  if (state == State::Starting) return;
  state = State::Starting;
  Load();
  CountUp(initializeCount);
  Save();
  ThreadUtil::StartCoroutine(Start());
}

Routine FirebaseWrapper::Start() {
  AnalyticsService& service = AnalyticsService::Get();
  Log::Info("FirebaseWrapper: CheckDependencies");
  Answer<bool> isUsable;
  service.Check(isUsable.Callback());
  co_await isUsable.Arrives();
  if (*isUsable) {
    instance().Finish(true, "OK");
    co_return;
  }

  Log::Info("FirebaseWrapper: FixDepenencies");
  Answer<bool> isRepaired;
  service.Repair(isRepaired.Callback());
  co_await isRepaired.Arrives();

  Log::Info("FirebaseWrapper: CheckDependencies again");
  Answer<bool> isUsableNow;
  service.Check(isUsableNow.Callback());
  co_await isUsableNow.Arrives();
  if (!*isUsableNow) Log::Error("Could not resolve all Firebase dependencies: Unavailable");
  instance().Finish(*isUsableNow, *isUsableNow ? "Fixed" : "Failed");
}

void FirebaseWrapper::Finish(bool success, const std::string& trackingKey) {
  state = success ? State::Ready : State::Failed;
  for (const Message& message : std::exchange(messageQueue, {})) {
    if (!success) break;
    std::int64_t second = (message.time - std::chrono::floor<std::chrono::days>(message.time)).count();
    Pass(fmt::format("{} (queued at {:02}:{:02}:{:02})", message.text, second / 3600, second / 60 % 60, second % 60),
         message);
  }
  Log::Info("FirebaseWrapper ready: " + trackingKey);
  for (const Callback& callback : std::exchange(onReady, {})) {
    try {
      callback(success);
    } catch (...) {
      Log::CurrentException();
    }
  }
  ThreadUtil::StartCoroutine(TrackInstallState(trackingKey, initializeCount));
  if (success) ThreadUtil::StartCoroutine(AskForInstallationId());
}

// ---- Log ----

void FirebaseWrapper::EarlyInitializeLog() {
  if (engineSubscription) return;
  lineSubscription = Log::MessageAppender.Add([](Log::Type type, const std::string& line) {
    if (type == Log::Type::Info) instance().Take(line, false);
  });
  // All warnings and errors pass here, also those of the engine itself.
  engineSubscription = EngineLog::Subscribe([](const EngineLog::Entry& entry) { instance().OnEngineLog(entry); });
}

void FirebaseWrapper::OnEngineLog(const EngineLog::Entry& entry) {
  if (entry.type == EngineLog::Type::Plain) return;
  Take(entry.text, entry.type != EngineLog::Type::Warning);
}

void FirebaseWrapper::Take(std::string text, bool isError) {
  Message message{Clock::Get().LocalNow(), std::move(text), isError};
  ThreadUtil::RunOnMainThread([message]() mutable {
    FirebaseWrapper& self = instance();
    if (message.text == "Out of free touches!") {
      if (std::exchange(self.outOfFreeTouchesLogged, true)) return;
      message.text += " (LOGGED ONLY ONCE!)";
    }
    if (self.state == State::Ready) {
      self.Pass(message.text, message);
    } else if (self.state != State::Failed && self.messageQueue.size() < LONGEST_QUEUE) {
      self.messageQueue.push_back(std::move(message));
    }
  });
}

void FirebaseWrapper::Pass(const std::string& line, const Message& message) {
  // What goes wrong in here is not passed on, or there would be no end.
  if (std::exchange(isPassing, true)) return;
  try {
    AnalyticsService::Get().LogLine(line);
    if (message.isError) AnalyticsService::Get().ReportError(message.text);
  } catch (...) {
    Log::CurrentException();
  }
  isPassing = false;
}
