#pragma once

#include <atomic>
#include <functional>
#include <future>
#include <memory>
#include <stop_token>
#include <string>
#include <thread>

#include "engine/core/Component.h"

// Hands work back to the main thread, the only one that may touch the app's objects. A few waiting actions are run in
// every frame; those of one thread run in the order in which it gave them.
class ThreadUtil {
 public:
  using Action = std::function<void()>;

  // Makes the object that runs what waits. It lives as long as the app.
  static void Initialize();

  // Runs the action at once when called on the main thread. Exceptions are logged.
  static void RunOnMainThread(Action action);
  // That of the first frame; none before.
  static inline std::atomic<std::thread::id> mainThread;
  static bool runningOnMainThread() { return mainThread.load() == std::this_thread::get_id(); }

  // For routines that belong to the app as a whole.
  static RoutineHandle StartCoroutine(Routine routine);
  // Runs the action on the main thread after so many real seconds, also while game time stands still. From any thread.
  // `callback` gets the handle that can stop it. For what no object owns or no pause may hold up; all else that happens
  // later takes a routine or Utils::DoAfterDelay.
  static void CallLater(float seconds, Action action, std::function<void(RoutineHandle)> callback = nullptr);
  // The same, as long as the component's object is active.
  static RoutineHandle CallLater(Component& component, float seconds, Action action);

  // Runs the action on a thread of its own. When the app ends it is asked to stop and waited for, so long work must
  // look at the token now and then.
  static void Run(const std::string& threadName, std::function<void(std::stop_token)> action);
  // The same for a function whose result is wanted. Whoever asked may be gone before it is there, so the function must
  // own all that it uses.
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
