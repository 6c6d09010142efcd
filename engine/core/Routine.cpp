/*
 * Advances coroutines from one wait to the next. A step goes to the inner routine first, and the
 * outer one resumes only once that has ended. An exception from the inner routine is stored in the
 * outer promise, where the resumed await throws it again.
 */
#include "engine/core/Routine.h"

bool Routine::promise_type::IsReady() const {
  const Clock& clock = Clock::Get();
  if (notInFrame && clock.Frame() == notInFrame) return false;
  if (clock.Time() < gameTime || (realTime > 0 && clock.RealTime() < realTime)) return false;
  return !condition || condition();
}

bool Routine::Step() {
  if (!IsRunning()) return false;
  promise_type& promise = handle.promise();
  if (promise.inner.handle) {
    try {
      if (promise.inner.Step()) return true;
    } catch (...) {
      promise.innerError = std::current_exception();
    }
    promise.inner = {};
  } else if (!promise.IsReady()) {
    return true;
  }
  // The old wait is cleared before resuming, because the coroutine stores its next wait while
  // resume runs; clearing afterwards would erase that.
  promise.notInFrame = 0;
  promise.gameTime = promise.realTime = 0;
  promise.condition = nullptr;
  promise.waitsForRoutine = false;

  handle.resume();
  if (promise.error) std::rethrow_exception(std::exchange(promise.error, nullptr));
  return !handle.done();
}

bool Routine::WaitsForRoutine() const {
  if (!IsRunning()) return false;
  const promise_type& promise = handle.promise();
  return promise.inner.handle ? promise.inner.WaitsForRoutine() : promise.waitsForRoutine;
}

void Routine::WrapInner(Routine (*wrap)(Routine)) {
  if (handle) handle.promise().wrapInner = wrap;
}

bool RoutineHandle::IsRunning() const { return *started && !(*started)->stopped; }

void RoutineHandle::Stop() const {
  if (*started) (*started)->Stop();
}
