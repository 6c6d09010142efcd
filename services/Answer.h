#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "engine/core/Routine.h"

// What a service is going to answer, for a routine that waits for it:
//
//   Answer<bool> isUsable;
//   service.Check(isUsable.Callback());
//   co_await isUsable.Arrives();
//   if (*isUsable) ...
template <class T>
class Answer {
 public:
  // The service may keep it for longer than anybody waits.
  std::function<void(T)> Callback() const {
    return [value = value](T answer) { *value = std::move(answer); };
  }
  ConditionWait Arrives() const {
    return Until([this] { return value->has_value(); });
  }
  // Awaiting it gives false when the time ran out first.
  ConditionWait ArrivesWithin(float seconds) const {
    return UntilOrAfter(seconds, [this] { return value->has_value(); });
  }

  bool HasArrived() const { return value->has_value(); }
  const T& operator*() const { return **value; }
  const T* operator->() const { return &**value; }

 private:
  std::shared_ptr<std::optional<T>> value = std::make_shared<std::optional<T>>();
};
