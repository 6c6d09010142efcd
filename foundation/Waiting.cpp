/*
 * Runs callbacks and routines later, in a row or side by side, on top of the engine's routines.
 * Queued routines pass through a deque to one processing routine, which awaits them singly; it is
 * started on queueing and on enabling.
 */
#include "foundation/Waiting.h"

#include "engine/core/SceneObject.h"

namespace {

Routine CallAfter(float seconds, std::function<void()> callback) {
  co_await Seconds(seconds);
  callback();
}

}  // namespace

RoutineHandle Utils::DoAfterDelay(Component& component, float seconds, std::function<void()> callback,
                                  IfNoDelay ifNoDelay) {
  // The callback has then run before this returns, and the handle is empty.
  if (seconds == 0 && ifNoDelay == IfNoDelay::DoInstantly) {
    callback();
    return {};
  }
  return component.Start(CallAfter(seconds, std::move(callback)));
}

Routine CoroutineUtil::Try(Routine routine) {
  // Has to precede the await, which moves the routine away.
  routine.WrapInner(Try);
  try {
    co_await std::move(routine);
  } catch (...) {
    Log::CurrentException();
  }
}

void CoroutineQueueComponent::QueueCoroutine(Routine routine) {
  // Reset drops the deque, so it is made anew when needed.
  if (!*queue) *queue = std::make_shared<std::deque<Routine>>();
  (*queue)->push_back(std::move(routine));
  StartProcessing();
}

void CoroutineQueueComponent::Reset() {
  StopRoutines();
  queue->reset();
}

// Deactivating the object has stopped the processing.
void CoroutineQueueComponent::OnEnable() { StartProcessing(); }

void CoroutineQueueComponent::StartProcessing() {
  // During its first step, a routine may queue others, and even stop the processing.
  if (std::exchange(*isStarting, true)) return;
  while (Object().IsActive() && !processing.IsRunning() && !IsCoroutineQueueEmpty()) processing = Start(Process());
  *isStarting = false;
}

Routine CoroutineQueueComponent::Process() {
  for (;;) {
    while (IsCoroutineQueueEmpty()) co_await NextFrame();
    // Taken out before it runs, so that it can queue others meanwhile.
    Routine next = std::move((*queue)->front());
    (*queue)->pop_front();
    co_await Start(std::move(next));
  }
}

Routine ParallelCoroutine::WaitForAll() {
  while (!routines.empty()) {
    RoutineHandle next = routines.front();
    routines.pop_front();
    co_await next;
  }
}
