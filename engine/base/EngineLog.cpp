#include "engine/base/EngineLog.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <utility>

#include "engine/base/Multicast.h"

namespace {

Multicast<EngineLog::Entry> subscribers;
std::atomic lowest = EngineLog::Type::Plain;
std::atomic faults = 0;

std::string StackTrace() {
  void* frames[48];
  int count = backtrace(frames, 48);
  std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(frames, count), std::free);
  std::string trace;
  for (int i = 2; names && i < count; ++i) trace.append(names.get()[i]).append("\n");
  return trace;
}

void WriteEntry(const EngineLog::Entry& entry) {
  static constexpr const char* PREFIXES[] = {"", "warning: ", "error: ", "exception: "};
  std::fprintf(stderr, "%s%s\n", PREFIXES[int(entry.type)], entry.text.c_str());
  if (entry.IsFault()) ++faults;

  // What a subscriber logs itself is written but not handed on, or it would never end.
  thread_local bool isHandingOn = false;
  if (isHandingOn) return;
  isHandingOn = true;
  try {
    subscribers.Raise(entry);
  } catch (...) {
    EngineLog::CurrentException("Handing on a log entry");
  }
  isHandingOn = false;
}

}  // namespace

bool EngineLog::Entry::IsFault() const { return type >= Type::Error && text.find(" took ") == text.npos; }
int EngineLog::FaultCount() { return faults; }

void EngineLog::Write(Type type, std::string_view text, bool withStackTrace) {
  if (type >= lowest) WriteEntry({type, std::string(text), withStackTrace ? StackTrace() : ""});
}

void EngineLog::Announce(std::string_view text) { WriteEntry({Type::Plain, std::string(text), ""}); }

void EngineLog::CurrentException(std::string_view where) {
  std::string text(where);
  Write(Type::Exception, text.append(": ").append(DescribeCurrentException()));
}

void EngineLog::SetLowest(Type type) { lowest = type; }

int EngineLog::Subscribe(std::function<void(const Entry&)> subscriber) {
  return subscribers.Add(std::move(subscriber));
}
void EngineLog::Unsubscribe(int subscription) { subscribers.Remove(subscription); }

std::string DescribeCurrentException() {
  std::exception_ptr current = std::current_exception();
  if (!current) return "no exception";
  const std::type_info* type = abi::__cxa_current_exception_type();
  std::unique_ptr<char, void (*)(void*)> name(
      type ? abi::__cxa_demangle(type->name(), nullptr, nullptr, nullptr) : nullptr, std::free);
  std::string text = name ? name.get() : "unknown";
  try {
    std::rethrow_exception(current);
  } catch (const std::exception& e) {
    text.append(" (").append(e.what()).append(")");
  } catch (const std::string& message) {
    text.append(" (").append(message).append(")");
  } catch (const char* message) {
    text.append(" (").append(message).append(")");
  } catch (...) {
  }
  return text;
}
