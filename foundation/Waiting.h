#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "engine/base/Multicast.h"
#include "engine/core/Component.h"
#include "foundation/Log.h"

// Helpers for code that waits and is called back.

// Ends when the predicate holds or after so many real seconds; awaiting it gives false in the second case.
inline ConditionWait WaitUntilWithTimeout(float timeout, std::function<bool()> predicate) {
  return UntilOrAfter(timeout, std::move(predicate));
}

namespace DelegateUtil {

// Calls every handler, whatever becomes of those before it. Exceptions are logged.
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

// Calls back after so many seconds of game time, with 0 in the next frame if not at once; never when the component's
// object is switched off or destroyed before. For a single action; several steps are a routine that waits with Seconds.
RoutineHandle DoAfterDelay(Component& component, float seconds, std::function<void()> callback,
                           IfNoDelay ifNoDelay = IfNoDelay::WaitForNextFrame);

}  // namespace Utils

namespace CoroutineUtil {

// Runs a routine to its end; an exception in it is logged and ends only that routine. Those that it waits for are
// guarded the same way: when one of them fails, the rest still runs.
Routine Try(Routine routine);

}  // namespace CoroutineUtil

// Runs routines strictly one after the other, in the order in which they were queued. One that throws makes room for
// the next.
class CoroutineQueueComponent : public Component {
 public:
  void QueueCoroutine(Routine routine);
  // The routine that runs now is no longer in the queue.
  bool IsCoroutineQueueEmpty() const { return !*queue || (*queue)->empty(); }
  // Stops all routines of this component and forgets those that wait.
  void Reset();

  void OnEnable() override;

 private:
  void StartProcessing();
  Routine Process();

  Transient<bool> isStarting;
  Transient<std::shared_ptr<std::deque<Routine>>> queue;
  RoutineHandle processing;
};

// Waits for several routines that run side by side.
class ParallelCoroutine {
 public:
  void Add(RoutineHandle started) { routines.push_back(std::move(started)); }
  Routine WaitForAll();

 private:
  std::deque<RoutineHandle> routines;
};
