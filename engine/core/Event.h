#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Ref.h"

// A list of listeners that are all called when the event is raised.
//
// Scenes use Bind, whose listeners are methods of components and are copied with the tree that they belong to. Other
// code uses Add, whose listeners belong to the running object alone. Many components raise an event only when a scene
// has bound something to it.
template <class... Args>
class Event {
 public:
  using Listener = std::function<void(Args...)>;

  // Calls `method` of `target` as long as that exists. It gets the constants, if any are given here, and otherwise the
  // event's own arguments, unless it takes none.
  template <class Target, class Owner, class Result, class... Parameters, class... Constants>
  void Bind(Target* target, Result (Owner::*method)(Parameters...), Constants... constants) {
    BindMethod(target, method, std::move(constants)...);
  }
  template <class Target, class Owner, class Result, class... Parameters, class... Constants>
  void Bind(Target* target, Result (Owner::*method)(Parameters...) const, Constants... constants) {
    BindMethod(target, method, std::move(constants)...);
  }

  // Returns the id that Remove expects.
  int Add(Listener listener) {
    added->Change().push_back({++lastId, std::move(listener)});
    return lastId;
  }
  void Remove(int id) {
    std::erase_if(added->Change(), [&](const Added& a) { return a.id == id; });
  }
  void RemoveAdded() { *added = {}; }

  bool IsBound() const { return BoundCount() > 0; }
  int BoundCount() const { return int(bound.Now()->size()); }
  int AddedCount() const { return int(added->Now()->size()); }
  explicit operator bool() const { return IsBound() || AddedCount() > 0; }

  // Calls the listeners that were registered when it started. An exception stops it and reaches the caller.
  void Raise(Args... args) const {
    auto boundNow = bound.Now();
    auto addedNow = added->Now();
    for (const Listener& listener : *boundNow) listener(args...);
    for (const Added& a : *addedNow) a.listener(args...);
  }
  void operator()(Args... args) const { Raise(std::forward<Args>(args)...); }

 private:
  struct Added {
    int id;
    Listener listener;
  };

  // A list that may change while it is being iterated over: the iteration continues with the old list. This way,
  // raising an event copies nothing.
  template <class T>
  class Listeners {
   public:
    Listeners() = default;
    Listeners(const Listeners& other) : list(other.list) {
      // The listeners of a copied tree must call the components of the copy.
      if (TreeCopy::IsRunning() && !list->empty()) list = std::make_shared<std::vector<T>>(*list);
    }
    Listeners& operator=(const Listeners&) = default;

    std::shared_ptr<const std::vector<T>> Now() const { return list; }
    std::vector<T>& Change() {
      if (list.use_count() > 1) list = std::make_shared<std::vector<T>>(*list);
      return *list;
    }

   private:
    static const std::shared_ptr<std::vector<T>>& None() {
      static const auto none = std::make_shared<std::vector<T>>();
      return none;
    }
    std::shared_ptr<std::vector<T>> list = None();
  };

  template <class Target, class Method, class... Constants>
  void BindMethod(Target* target, Method method, Constants... constants) {
    bound.Change().push_back(
        [target = Ref<Target>(target), method, ... constants = std::move(constants)](Args... args) {
          Target* present = target.Get();
          if (!present) return;
          if constexpr (sizeof...(Constants) == 0 && std::is_invocable_v<Method, Target&, Args...>) {
            std::invoke(method, *present, args...);
          } else {
            std::invoke(method, *present, constants...);
          }
        });
  }

  Listeners<Listener> bound;
  Transient<Listeners<Added>> added;
  int lastId = 0;
};
