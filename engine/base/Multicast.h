#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

// A list of handlers that may be added to and removed from on any thread. Whoever raises it calls the handlers that
// were there when it began.
template <class... Args>
class Multicast {
 public:
  using Handler = std::function<void(const Args&...)>;

  // Returns the number that Remove takes.
  int Add(Handler handler) {
    std::lock_guard lock(mutex);
    auto changed = std::make_shared<Handlers>(*handlers);
    changed->emplace_back(++lastId, std::move(handler));
    handlers = std::move(changed);
    return lastId;
  }
  void Remove(int id) {
    std::lock_guard lock(mutex);
    auto changed = std::make_shared<Handlers>(*handlers);
    std::erase_if(*changed, [&](const auto& handler) { return handler.first == id; });
    handlers = std::move(changed);
  }

  // Calls one handler after the other. One that throws ends it, and the exception reaches the caller.
  void Raise(const Args&... args) const {
    CallEach([&](const Handler& handler) { handler(args...); });
  }
  template <class Call>
  void CallEach(Call call) const {
    std::unique_lock lock(mutex);
    auto present = handlers;
    lock.unlock();
    for (const auto& [id, handler] : *present) call(handler);
  }

 private:
  using Handlers = std::vector<std::pair<int, Handler>>;

  mutable std::mutex mutex;
  int lastId = 0;
  std::shared_ptr<const Handlers> handlers = std::make_shared<const Handlers>();
};
