#include "foundation/Log.h"

#include "engine/base/EngineLog.h"
#include "foundation/ThreadUtil.h"

namespace {

void WriteLine(Log::Type type, const std::string& message) {
  try {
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
        EngineLog::Write(EngineLog::Type::Error, message, true);
        break;
    }
    Log::MessageAppender.Raise(type, message);
  } catch (...) {
    EngineLog::CurrentException("Writing a log line");
  }
}

void WriteException(const std::exception_ptr& exception) {
  try {
    std::rethrow_exception(exception);
  } catch (...) {
    EngineLog::CurrentException("Exception");
  }
  try {
    Log::ExceptionAppender.Raise(exception);
  } catch (...) {
    EngineLog::CurrentException("Reporting an exception");
  }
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

void Log::Post(Type type, std::string_view message) {
  if (!message.data()) return;
  OnMainThread([type, text = std::string(message)] { WriteLine(type, text); });
}

void Log::Exception(std::exception_ptr exception) {
  if (!exception) return;
  OnMainThread([exception] { WriteException(exception); });
}

void Log::FilterLogging(bool filter) {
  EngineLog::SetLowest(filter ? EngineLog::Type::Warning : EngineLog::Type::Plain);
}
