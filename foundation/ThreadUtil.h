#pragma once

#include <atomic>
#include <functional>
#include <future>
#include <memory>
#include <stop_token>
#include <string>
#include <thread>

#include "engine/core/Component.h"

// Passes work to the main thread, which is the only one that may use the app's objects. Every frame runs a few of the
// waiting actions. Actions from the same thread keep their order.
class ThreadUtil {
 public:
  using Action = std::function<void()>;

  // Creates the object that runs the waiting actions. It exists as long as the app.
  static void Initialize();

  // If called on the main thread, it runs the action at once. Exceptions are logged.
  static void RunOnMainThread(Action action);
  // The thread of the first frame; not set before that.
  static inline std::atomic<std::thread::id> mainThread;
  static bool runningOnMainThread() { return mainThread.load() == std::this_thread::get_id(); }

  // For routines that belong to the whole app.
  static RoutineHandle StartCoroutine(Routine routine);
  // Runs the action on the main thread after a delay in real seconds, even while game time stands still. Can be called
  // on any thread. `callback` gets a handle that can cancel it. Only use this for actions that belong to no object, or
  // must not be delayed by a pause; otherwise use a routine or Utils::DoAfterDelay.
  static void CallLater(float seconds, Action action, std::function<void(RoutineHandle)> callback = nullptr);
  // The same, but only for the main thread, and cancelled if the component's object is deactivated.
  static RoutineHandle CallLater(Component& component, float seconds, Action action);

  // Runs the action on a new thread. When the app ends, it requests a stop and waits for the thread, so long-running
  // work must check the token regularly.
  static void Run(const std::string& threadName, std::function<void(std::stop_token)> action);
  // The same for a function with a result. The caller may be destroyed before it is ready, so the function must own
  // everything that it uses.
  template <class Function>
  static auto Compute(const std::string& threadName, Function function) {
    using Result = std::invoke_result_t<Function&, std::stop_token>;
    auto task = std::make_shared<std::packaged_task<Result(std::stop_token)>>(std::move(function));
    std::future<Result> result = task->get_future();
    Run(threadName, [task](std::stop_token stop) { (*task)(stop); });
    return result;
  }

  static inline std::atomic<bool> isApplicationPaused = false;
};
