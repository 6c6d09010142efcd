#include "engine/base/EngineLog.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <array>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <memory>
#include <mutex>
#include <utility>

#include "engine/base/Multicast.h"

namespace {

Multicast<EngineLog::Entry> subscribers;
std::atomic lowest = EngineLog::Type::Plain;
std::atomic faults = 0;

class StackTrace {
 public:
  void TakeHere() { count = backtrace(frames, int(std::size(frames))); }

  // Leaves out the folders, which may contain the user's name.
  std::string ToString() const {
    std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(frames, count), std::free);
    std::string trace;
    for (int i = 1; names && i < count; ++i) {
      std::string_view name = names.get()[i];
      std::size_t folderEnd = name.substr(0, name.find('(')).rfind('/');
      trace.append(name.substr(folderEnd + 1)).append("\n");
    }
    return trace;
  }

 private:
  void* frames[48] = {};
  int count = 0;
};

std::string StackTraceOfHere() {
  StackTrace here;
  here.TakeHere();
  return here.ToString();
}

// Remembers where the latest exceptions were thrown. The code that catches them, perhaps on another thread, can't find
// that out any more.
class LatestThrows {
 public:
  void Add(const void* exception, const StackTrace& place) {
    std::lock_guard lock(mutex);
    throws[count++ % throws.size()] = {exception, place};
  }
  // Searches the latest ones first, as a new exception may have the same address as an old one.
  StackTrace PlaceOf(const void* exception) {
    std::lock_guard lock(mutex);
    for (std::size_t i = 1; i <= throws.size(); ++i) {
      const Throwing& throwing = throws[(count - i) % throws.size()];
      if (throwing.exception == exception) return throwing.place;
    }
    return {};
  }

 private:
  struct Throwing {
    const void* exception = nullptr;
    StackTrace place;
  };
  std::mutex mutex;
  std::array<Throwing, 16> throws;
  std::size_t count = 0;
};
// Initialised at compile time, as constructors of other static variables may already throw.
constinit LatestThrows latestThrows;

std::string StackTraceOf(const std::exception_ptr& exception) {
  static_assert(sizeof exception == sizeof(void*));
  void* object;
  std::memcpy(&object, &exception, sizeof object);
  std::string trace = object ? latestThrows.PlaceOf(object).ToString() : "";
  return trace.empty() ? StackTraceOfHere() : trace;
}

void WriteEntry(const EngineLog::Entry& entry) {
  if (entry.IsFault()) ++faults;
  if (!EngineLog::isOn) return;
  static constexpr const char* PREFIXES[] = {"", "warning: ", "error: ", "error: ", "exception: "};
  std::fprintf(stderr, "%s%s\n", PREFIXES[int(entry.type)], entry.text.c_str());

  // Entries that a subscriber logs itself are written but not passed on, to prevent endless recursion.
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

// Replaces the library function that every `throw` calls. Compilers disagree on how that is declared, so this has
// another name in the source.
extern "C" void TracedThrow(void* exception, void* type, void (*destroy)(void*)) __asm__("__cxa_throw");
void TracedThrow(void* exception, void* type, void (*destroy)(void*)) {
  static const auto original = reinterpret_cast<decltype(&TracedThrow)>(dlsym(RTLD_NEXT, "__cxa_throw"));
  StackTrace place;
  place.TakeHere();
  latestThrows.Add(exception, place);
  original(exception, type, destroy);
}

int EngineLog::FaultCount() { return faults; }

void EngineLog::Write(Type type, std::string_view text, bool withStackTrace) {
  if (type >= lowest) WriteEntry({type, std::string(text), withStackTrace ? StackTraceOfHere() : ""});
}

void EngineLog::Announce(std::string_view text) { WriteEntry({Type::Plain, std::string(text), ""}); }

void EngineLog::CurrentException(std::string_view where) {
  std::string text(where);
  text.append(": ").append(DescribeCurrentException());
  WriteEntry({Type::Exception, std::move(text), StackTraceOf(std::current_exception())});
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
