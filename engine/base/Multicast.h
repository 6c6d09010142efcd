#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

// A list of handlers, which may be added and removed on any thread. Raise calls those that were in it when it started.
template <class... Args>
class Multicast {
 public:
  using Handler = std::function<void(const Args&...)>;

  // Returns the id that Remove expects.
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

  // Calls the handlers one after the other. If one throws, the rest are not called, and the exception reaches the
  // caller.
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
