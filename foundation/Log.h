#pragma once

#include <atomic>
#include <exception>
#include <string>
#include <string_view>

#include "engine/base/Multicast.h"

// The app's log, for use on any thread. While the app runs, every line is written on the main thread.
//
//   Log::Warning("No level " + std::to_string(level));
//   try { ... } catch (...) { Log::CurrentException(); }
class Log {
 public:
  enum class Type { Debug, Info, Warning, Error };

  // A view of nothing (not an empty one) writes nothing.
  static void Debug(std::string_view message) { Post(Type::Debug, message); }
  static void Info(std::string_view message) { Post(Type::Info, message); }
  static void Warning(std::string_view message) { Post(Type::Warning, message); }
  // Comes with a stack trace.
  static void Error(std::string_view message) { Post(Type::Error, message); }
  // An error that only tells how long something took. Tests and scripts don't fail on it.
  static void Slowness(std::string_view message) { Post(Type::Error, message, true); }
  static void Exception(std::exception_ptr exception);
  // The one that is being handled; for use in a catch block.
  static void CurrentException() { Exception(std::current_exception()); }

  // From here on the engine's log shows no Debug lines.
  static void Initialize() { FilterLogging(true); }
  // Whether the engine's log drops plain lines. Info lines pass in any case.
  static void FilterLogging(bool filter);

  // Get every line and every exception, Debug lines too, on the thread that writes them.
  static inline Multicast<Type, std::string> MessageAppender;
  static inline Multicast<std::exception_ptr> ExceptionAppender;

  // On from ThreadUtil::Initialize until the app's end. Otherwise, as in tools and tests, there are no frames in which
  // lines from other threads could be written, so each is written at once.
  static inline std::atomic<bool> isPlaying = false;

 private:
  static void Post(Type type, std::string_view message, bool isSlowness = false);
};

// A logger whose lines begin with the name of the component that writes them.
class PrefixedLog {
 public:
  explicit PrefixedLog(std::string prefix) : prefix(std::move(prefix)) {}

  void Info(std::string_view message) const { Log::Info(Prefixed(message)); }
  void Warning(std::string_view message) const { Log::Warning(Prefixed(message)); }
  void Error(std::string_view message) const { Log::Error(Prefixed(message)); }
  // Lines for developers are left out of this build, and functions that would make their texts are not called.
  void Debug(const auto&...) const {}
  void DebugIf(bool, const auto&...) const {}

  const std::string& Prefix() const { return prefix; }

 private:
  std::string Prefixed(std::string_view message) const { return (prefix + " - ").append(message); }

  std::string prefix;
};
