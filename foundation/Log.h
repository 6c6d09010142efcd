#pragma once

#include <atomic>
#include <exception>
#include <string>
#include <string_view>

#include "engine/base/Multicast.h"

// The app's log, which can be used on any thread. While the app runs, all lines are written on the main thread.
//
//   Log::Warning("No level " + std::to_string(level));
//   try { ... } catch (...) { Log::CurrentException(); }
class Log {
 public:
  enum class Type { Debug, Info, Warning, Error };

  // Nothing is written if the view has no data (an empty text is written).
  static void Debug(std::string_view message) { Post(Type::Debug, message); }
  static void Info(std::string_view message) { Post(Type::Info, message); }
  static void Warning(std::string_view message) { Post(Type::Warning, message); }
  // Includes a stack trace.
  static void Error(std::string_view message) { Post(Type::Error, message); }
  // An error that only means that something took too long. It doesn't make tests and scripts fail.
  static void Slowness(std::string_view message) { Post(Type::Error, message, true); }
  static void Exception(std::exception_ptr exception);
  // Logs the exception that is being handled. For catch blocks.
  static void CurrentException() { Exception(std::current_exception()); }

  // From now on the engine's log contains no Debug lines.
  static void Initialize() { FilterLogging(true); }
  // Sets whether the engine's log drops plain lines, which include Debug lines. Info lines are always written, and
  // switch this on.
  static void FilterLogging(bool filter);

  // These get all lines, including Debug lines, and all exceptions, on the thread that writes them.
  static inline Multicast<Type, std::string> MessageAppender;
  static inline Multicast<std::exception_ptr> ExceptionAppender;

  // True from ThreadUtil::Initialize until the app ends. Otherwise, as in tools and tests, there are no frames in which
  // lines from other threads could be written, so they are written at once.
  static inline std::atomic<bool> isPlaying = false;

 private:
  static void Post(Type type, std::string_view message, bool isSlowness = false);
};

// A logger whose lines start with the name of the component that writes them.
class PrefixedLog {
 public:
  explicit PrefixedLog(std::string prefix) : prefix(std::move(prefix)) {}

  void Info(std::string_view message) const { Log::Info(Prefixed(message)); }
  void Warning(std::string_view message) const { Log::Warning(Prefixed(message)); }
  void Error(std::string_view message) const { Log::Error(Prefixed(message)); }
  // Lines for developers are not included in this build, and functions that would build their texts are not called.
  void Debug(const auto&...) const {}
  void DebugIf(bool, const auto&...) const {}

  const std::string& Prefix() const { return prefix; }

 private:
  std::string Prefixed(std::string_view message) const { return (prefix + " - ").append(message); }

  std::string prefix;
};
