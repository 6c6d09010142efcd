#include "foundation/Log.h"

#include "engine/base/EngineLog.h"
#include "foundation/ThreadUtil.h"

namespace {

// Entries that a subscriber logs itself are written but not passed on, to prevent endless recursion.
thread_local bool isHandingOn = false;

template <class... Args>
void HandOn(const Multicast<Args...>& subscribers, const Args&... args) {
  if (isHandingOn) return;
  isHandingOn = true;
  try {
    subscribers.Raise(args...);
  } catch (...) {
    EngineLog::CurrentException("Handing on a log line");
  }
  isHandingOn = false;
}

void WriteLine(Log::Type type, const std::string& message, bool isSlowness) {
  switch (type) {
    case Log::Type::Debug:
      EngineLog::Info(message);
      break;
    case Log::Type::Info:
      EngineLog::Announce(message);
      Log::FilterLogging(true);
      break;
    case Log::Type::Warning:
      EngineLog::Warning(message);
      break;
    case Log::Type::Error:
      EngineLog::Write(isSlowness ? EngineLog::Type::Slowness : EngineLog::Type::Error, message, true);
      break;
  }
  HandOn(Log::MessageAppender, type, message);
}

void WriteException(const std::exception_ptr& exception) {
  try {
    std::rethrow_exception(exception);
  } catch (...) {
    EngineLog::CurrentException("Exception");
  }
  HandOn(Log::ExceptionAppender, exception);
}

template <class Write>
void OnMainThread(Write write) {
  if (Log::isPlaying) {
    ThreadUtil::RunOnMainThread(std::move(write));
  } else {
    write();
  }
}

}  // namespace

void Log::Post(Type type, std::string_view message, bool isSlowness) {
  if (!message.data()) return;
  OnMainThread([=, text = std::string(message)] { WriteLine(type, text, isSlowness); });
}

void Log::Exception(std::exception_ptr exception) {
  if (!exception) return;
  OnMainThread([exception] { WriteException(exception); });
}

void Log::FilterLogging(bool filter) {
  EngineLog::SetLowest(filter ? EngineLog::Type::Warning : EngineLog::Type::Plain);
}
