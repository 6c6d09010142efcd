#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "engine/core/Routine.h"

// The future answer of a service, for which a routine can wait:
//
//   Answer<bool> isUsable;
//   service.Check(isUsable.Callback());
//   co_await isUsable.Arrives();
//   if (*isUsable) ...
template <class T>
class Answer {
 public:
  // The service may keep this callback longer than the Answer exists.
  std::function<void(T)> Callback() const {
    return [value = value](T answer) { *value = std::move(answer); };
  }
  ConditionWait Arrives() const {
    return Until([this] { return value->has_value(); });
  }
  // Awaiting it returns false if the time ran out first.
  ConditionWait ArrivesWithin(float seconds) const {
    return UntilOrAfter(seconds, [this] { return value->has_value(); });
  }

  bool HasArrived() const { return value->has_value(); }
  const T& operator*() const { return **value; }
  const T* operator->() const { return &**value; }

 private:
  std::shared_ptr<std::optional<T>> value = std::make_shared<std::optional<T>>();
};
