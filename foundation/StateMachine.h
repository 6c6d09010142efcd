#pragma once

#include <initializer_list>
#include <mutex>

#include "engine/base/EnumNames.h"
#include "foundation/Log.h"

// A state that can only be changed if the caller knows the current one. Can be used on any thread.
template <class T>
class StateMachine {
 public:
  explicit StateMachine(T initialState) : current(initialState) {}

  T state() const {
    std::lock_guard lock(stateLock);
    return current;
  }
  bool IsIn(std::initializer_list<T> states) const {
    T now = state();
    for (T candidate : states) {
      if (candidate == now) return true;
    }
    return false;
  }
  // Returns false and logs a warning if the state is not `from`.
  bool Transition(T from, T to) {
    std::unique_lock lock(stateLock);
    T before = current;
    if (before == from) {
      current = to;
      return true;
    }
    lock.unlock();
    Log::Warning("Wrong state when going to " + EnumName(to) + ": " + EnumName(before) + " instead of " +
                 EnumName(from));
    return false;
  }

 private:
  T current;
  mutable std::mutex stateLock;
};
