#include "engine/base/EngineLog.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace {

struct Subscription {
  int id;
  std::function<void(const EngineLog::Entry&)> subscriber;
};
using Subscriptions = std::vector<Subscription>;

std::mutex mutex;
int lastId = 0;
auto subscriptions = std::make_shared<const Subscriptions>();
std::atomic lowest = EngineLog::Type::Plain;

std::string StackTrace() {
  void* frames[48];
  int count = backtrace(frames, 48);
  std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(frames, count), std::free);
  std::string trace;
  for (int i = 2; names && i < count; ++i) trace.append(names.get()[i]).append("\n");
  return trace;
}

}  // namespace

void EngineLog::Write(Type type, std::string_view text, bool withStackTrace) {
  if (type < lowest) return;
  static constexpr const char* PREFIXES[] = {"", "warning: ", "error: ", "exception: "};
  Entry entry{type, std::string(text), withStackTrace ? StackTrace() : ""};
  std::fprintf(stderr, "%s%s\n", PREFIXES[int(type)], entry.text.c_str());

  std::unique_lock lock(mutex);
  auto present = subscriptions;
  lock.unlock();
  for (const Subscription& subscription : *present) subscription.subscriber(entry);
}

void EngineLog::CurrentException(std::string_view where) {
  std::string text(where);
  Write(Type::Exception, text.append(": ").append(DescribeCurrentException()));
}

void EngineLog::SetLowest(Type type) { lowest = type; }

int EngineLog::Subscribe(std::function<void(const Entry&)> subscriber) {
  std::lock_guard lock(mutex);
  auto changed = std::make_shared<Subscriptions>(*subscriptions);
  changed->push_back({++lastId, std::move(subscriber)});
  subscriptions = std::move(changed);
  return lastId;
}

void EngineLog::Unsubscribe(int subscription) {
  std::lock_guard lock(mutex);
  auto changed = std::make_shared<Subscriptions>(*subscriptions);
  std::erase_if(*changed, [&](const Subscription& s) { return s.id == subscription; });
  subscriptions = std::move(changed);
}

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
