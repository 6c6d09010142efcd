#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "engine/base/Multicast.h"
#include "engine/core/Component.h"
#include "foundation/Log.h"

// Helpers for waiting and callbacks.

// Ends when the predicate is true, or after the timeout in real seconds. In the second case, co_await returns false.
inline ConditionWait WaitUntilWithTimeout(float timeout, std::function<bool()> predicate) {
  return UntilOrAfter(timeout, std::move(predicate));
}

namespace DelegateUtil {

// Calls all handlers, even if some of them throw. Exceptions are logged.
template <class... Args>
void Invoke(const Multicast<Args...>& handlers, const Args&... args) {
  handlers.CallEach([&](const auto& handler) {
    try {
      handler(args...);
    } catch (...) {
      Log::CurrentException();
    }
  });
}

}  // namespace DelegateUtil

namespace Utils {

enum class IfNoDelay { WaitForNextFrame, DoInstantly };

// Calls back after a delay in game time. With 0, that is in the next frame, or at once if requested. Cancelled if the
// component's object is deactivated or destroyed. For a single action; for several steps, write a routine that waits
// with Seconds.
RoutineHandle DoAfterDelay(Component& component, float seconds, std::function<void()> callback,
                           IfNoDelay ifNoDelay = IfNoDelay::WaitForNextFrame);

}  // namespace Utils

namespace CoroutineUtil {

// Runs a routine to its end. An exception is logged, and only ends that routine. The same applies to the routines that
// it waits for: if one of them fails, the rest still runs.
Routine Try(Routine routine);

}  // namespace CoroutineUtil

// Runs routines strictly one after the other, in the order in which they were queued. If one throws, the next one
// starts.
class CoroutineQueueComponent : public Component {
 public:
  void QueueCoroutine(Routine routine);
  // The current routine is no longer in the queue.
  bool IsCoroutineQueueEmpty() const { return !*queue || (*queue)->empty(); }
  // Stops all routines of this component, and clears the queue.
  void Reset();

  void OnEnable() override;

 private:
  void StartProcessing();
  Routine Process();

  Transient<bool> isStarting;
  Transient<std::shared_ptr<std::deque<Routine>>> queue;
  RoutineHandle processing;
};

// Waits for several routines that run in parallel.
class ParallelCoroutine {
 public:
  void Add(RoutineHandle started) { routines.push_back(std::move(started)); }
  Routine WaitForAll();

 private:
  std::deque<RoutineHandle> routines;
};
