#pragma once

#include <functional>

// Hands work back to the main thread, the only one that may touch the app's objects.
class ThreadUtil {
 public:
  using Action = std::function<void()>;

  // Runs the action at once when called on the main thread; else it waits for one of the next frames. Exceptions are
  // logged.
  static void RunOnMainThread(Action action);
};
