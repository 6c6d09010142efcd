#pragma once

#include <atomic>
#include <functional>
#include <string>
#include <string_view>

// Writes all log entries of the app to the terminal and passes them to subscribers.
// The app logs through Log, which adds levels and prefixes; the engine calls this directly.
class EngineLog {
 public:
  // Slowness is written like an error, but only reports that something took too long.
  enum class Type { Plain, Warning, Slowness, Error, Exception };
  struct Entry {
    Type type;
    std::string text;
    // An exception has the stack trace of the place where it was thrown. Other entries have one only on request.
    std::string stackTrace;

    // Slowness is not a fault, as it is normal on a busy machine.
    bool IsFault() const { return type >= Type::Error; }
  };

  static void Write(Type type, std::string_view text, bool withStackTrace = false);
  static void Info(std::string_view text) { Write(Type::Plain, text); }
  // Writes a plain entry even while plain entries are dropped.
  static void Announce(std::string_view text);
  static void Warning(std::string_view text) { Write(Type::Warning, text); }
  static void Error(std::string_view text) { Write(Type::Error, text); }
  // Logs the exception that is being handled; call it in a catch block. `where` says what was interrupted.
  static void CurrentException(std::string_view where);
  // The number of faults since the program started, including those that were not written because `isOn` was false.
  static int FaultCount();

  // Entries of lower types are dropped. Plain is the lowest type.
  static void SetLowest(Type type);
  // While this is off, nothing is written, whatever its type.
  static inline std::atomic<bool> isOn = true;
  // `subscriber` gets every written entry, on the thread that wrote it. Entries that subscribers write themselves are
  // not passed on. Returns the id that Unsubscribe expects.
  static int Subscribe(std::function<void(const Entry&)> subscriber);
  static void Unsubscribe(int subscription);
};

std::string DescribeCurrentException();
