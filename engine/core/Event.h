#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Ref.h"

// A list of listeners that are all called when the event is raised.
//
// Scenes use Bind: their listeners are methods of components and are copied with the tree they stand in. Code uses Add:
// those listeners belong to the running object alone. Many components raise an event only when a scene has bound
// something.
template <class... Args>
class Event {
 public:
  using Listener = std::function<void(Args...)>;

  // Calls `method` of `target`, as long as that exists: with the constants given here, else with the event's own
  // arguments, or with none when the method takes none.
  template <class Target, class Owner, class Result, class... Parameters, class... Constants>
  void Bind(Target* target, Result (Owner::*method)(Parameters...), Constants... constants) {
    BindMethod(target, method, std::move(constants)...);
  }
  template <class Target, class Owner, class Result, class... Parameters, class... Constants>
  void Bind(Target* target, Result (Owner::*method)(Parameters...) const, Constants... constants) {
    BindMethod(target, method, std::move(constants)...);
  }

  // Returns the number that Remove takes.
  int Add(Listener listener) {
    added->push_back({++lastId, std::move(listener)});
    return lastId;
  }
  void Remove(int id) {
    std::erase_if(*added, [&](const Added& a) { return a.id == id; });
  }
  void RemoveAdded() { added->clear(); }

  bool IsBound() const { return !bound.empty(); }
  int BoundCount() const { return int(bound.size()); }
  int AddedCount() const { return int(added->size()); }
  explicit operator bool() const { return IsBound() || !added->empty(); }

  // Calls those who listened when it began. An exception ends it and reaches the caller.
  void Raise(Args... args) const {
    auto boundNow = bound;
    auto addedNow = *added;
    for (const Listener& listener : boundNow) listener(args...);
    for (const Added& a : addedNow) a.listener(args...);
  }
  void operator()(Args... args) const { Raise(std::forward<Args>(args)...); }

 private:
  struct Added {
    int id;
    Listener listener;
  };

  template <class Target, class Method, class... Constants>
  void BindMethod(Target* target, Method method, Constants... constants) {
    bound.push_back([target = Ref<Target>(target), method, ... constants = std::move(constants)](Args... args) {
      Target* present = target.Get();
      if (!present) return;
      if constexpr (sizeof...(Constants) == 0 && std::is_invocable_v<Method, Target&, Args...>) {
        std::invoke(method, *present, args...);
      } else {
        std::invoke(method, *present, constants...);
      }
    });
  }

  std::vector<Listener> bound;
  Transient<std::vector<Added>> added;
  int lastId = 0;
};
