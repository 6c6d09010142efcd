#pragma once

#include <atomic>
#include <functional>
#include <string>
#include <string_view>

// Where every line of the app ends up: the terminal, and whoever subscribed to the written entries.
// App code writes through Log, which adds levels and prefixes; the engine writes here itself.
class EngineLog {
 public:
  // Slowness is an error that only tells how long something took.
  enum class Type { Plain, Warning, Slowness, Error, Exception };
  struct Entry {
    Type type;
    std::string text;
    // Of an exception: of the place where it was thrown. Others have one only when they ask for it.
    std::string stackTrace;

    // Slowness is none: a busy machine has much of it.
    bool IsFault() const { return type >= Type::Error; }
  };

  static void Write(Type type, std::string_view text, bool withStackTrace = false);
  static void Info(std::string_view text) { Write(Type::Plain, text); }
  // A plain entry that is written even while plain ones are dropped.
  static void Announce(std::string_view text);
  static void Warning(std::string_view text) { Write(Type::Warning, text); }
  static void Error(std::string_view text) { Write(Type::Error, text); }
  // Logs the exception that is being handled; call it in a catch block. `where` names what was interrupted.
  static void CurrentException(std::string_view where);
  // How many faults there were since the program began, written or not.
  static int FaultCount();

  // Entries below this are dropped. Plain is the lowest.
  static void SetLowest(Type type);
  // While this is off nothing is written, whatever the lowest type is.
  static inline std::atomic<bool> isOn = true;
  // `subscriber` gets every written entry, on the thread that wrote it. Returns what Unsubscribe takes.
  static int Subscribe(std::function<void(const Entry&)> subscriber);
  static void Unsubscribe(int subscription);
};

std::string DescribeCurrentException();
