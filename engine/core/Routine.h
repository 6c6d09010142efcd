#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/core/Ref.h"

// A coroutine that runs over several frames:
//
//   Routine Card::Flip() {
//     co_await Seconds(0.3f);
//     front->SetActive(true);
//     co_await Land();          // another routine, to its end
//   }
//
// Components start it with Start(Flip()), which runs it up to its first wait at once. Take parameters by value, and
// don't let a lambda that is a routine capture anything: references and captures are gone after the first wait.
//
// GCC 12 destroys a struct or a lambda twice if it is created inside a co_await expression. If it owns something (a
// string, a list, a shared pointer), give it a name on the line before, or capture by reference:
//
//   co_await Until([&] { return exchange->IsDone(); });   // not [exchange]
//
// The same happens to a choice between two routines, which also needs a name first:
//
//   Routine next = won ? Cheer() : Comfort();
//   co_await std::move(next);
class [[nodiscard]] Routine {
 public:
  struct promise_type;

  Routine() = default;
  Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle, other.handle);
    return *this;
  }
  ~Routine() {
    if (handle) handle.destroy();
  }

  // Continues to the next wait if the current one is over. Returns whether the routine is still running. An exception
  // that it does not handle ends it and reaches the caller.
  bool Step();
  bool IsRunning() const { return handle && !handle.done(); }
  // Whether it waits for another started routine, and so may continue in the frame in which that one ends.
  bool WaitsForRoutine() const;
  // Every routine that this one waits for passes through `wrap` first, for example to catch its exceptions.
  void WrapInner(Routine (*wrap)(Routine));

  auto operator co_await() &&;

 private:
  explicit Routine(std::coroutine_handle<promise_type> handle) : handle(handle) {}
  std::coroutine_handle<promise_type> handle;
};

struct Routine::promise_type {
  // Without this line the compiler may fill the first members with the routine's own parameters.
  promise_type() = default;

  // What it waits for. It continues when all of these are met.
  std::uint64_t notInFrame = 0;
  double gameTime = 0;
  double realTime = 0;
  std::function<bool()> condition;
  bool waitsForRoutine = false;
  Routine inner;
  std::exception_ptr innerError;
  Routine (*wrapInner)(Routine) = nullptr;

  std::exception_ptr error;

  bool IsReady() const;

  Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { error = std::current_exception(); }
};

// ---- What a routine can wait for ----

struct FrameWait {
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<Routine::promise_type> routine) const {
    Clock& clock = Clock::Get();
    routine.promise().notInFrame = clock.Frame();
    routine.promise().gameTime = gameSeconds > 0 ? clock.Time() + gameSeconds : 0;
    routine.promise().realTime = realSeconds > 0 ? clock.RealTime() + realSeconds : 0;
  }
  void await_resume() const {}

  float gameSeconds = 0;
  float realSeconds = 0;
};

inline FrameWait NextFrame() { return {}; }
// In game time, and at least until the next frame. To do something later, write a routine that waits with this.
inline FrameWait Seconds(float seconds) { return {.gameSeconds = seconds}; }
inline FrameWait RealSeconds(float seconds) { return {.realSeconds = seconds}; }

// The condition is checked at once, and then once per frame.
struct ConditionWait {
  bool await_ready() { return met = condition(); }
  void await_suspend(std::coroutine_handle<Routine::promise_type> routine) {
    routine.promise().notInFrame = Clock::Get().Frame();
    routine.promise().condition = [this] { return (met = condition()) || Clock::Get().RealTime() >= timeLimit; };
  }
  // False if the time ran out first.
  bool await_resume() const { return met; }

  std::function<bool()> condition;
  double timeLimit = 1e300;
  bool met = false;
};

inline ConditionWait Until(std::function<bool()> condition) { return {std::move(condition)}; }
inline ConditionWait UntilOrAfter(float realSeconds, std::function<bool()> condition) {
  return {std::move(condition), Clock::Get().RealTime() + realSeconds};
}

// Waits for a routine that is part of this one. It starts at once, and its exceptions arrive here unless a guard that
// was set with WrapInner handles them.
inline auto Routine::operator co_await() && {
  struct InnerWait {
    bool await_ready() const { return false; }
    bool await_suspend(std::coroutine_handle<promise_type> handle) {
      outer = handle;
      if (auto wrap = outer.promise().wrapInner) inner = wrap(std::move(inner));
      if (!inner.Step()) return false;
      outer.promise().inner = std::move(inner);
      return true;
    }
    void await_resume() const {
      if (std::exception_ptr error = std::exchange(outer.promise().innerError, nullptr)) std::rethrow_exception(error);
    }
    Routine inner;
    std::coroutine_handle<promise_type> outer;
  };
  return InnerWait{std::move(*this), {}};
}

// A started routine. When its component is copied, the copy's handle is empty, as the copy has not started anything.
class RoutineHandle {
 public:
  bool IsRunning() const;
  void Stop() const;

  // Waits until it has ended, for whatever reason.
  auto operator co_await() const {
    struct EndWait {
      bool await_ready() const { return !handle.IsRunning(); }
      void await_suspend(std::coroutine_handle<Routine::promise_type> routine) const {
        routine.promise().condition = [handle = handle] { return !handle.IsRunning(); };
        routine.promise().waitsForRoutine = true;
      }
      void await_resume() const {}
      RoutineHandle handle;
    };
    return EndWait{*this};
  }

 private:
  friend class Component;
  friend class World;
  struct Started;
  Transient<std::shared_ptr<Started>> started;
};

struct RoutineHandle::Started {
  Started(Routine routine, Referable* owner) : routine(std::move(routine)), owner(owner) {}

  Routine routine;
  Referable* owner;
  bool isStepping = false;
  bool stopped = false;

  void Stop() {
    stopped = true;
    if (!isStepping) routine = {};
  }
};
