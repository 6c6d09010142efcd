/*
 * Holds two lists, each behind its own mutex: actions that wait for the main thread, and threads
 * that were started here. Other threads append actions, and the component takes a few of them in
 * each frame. When the component is destroyed, it first ends the threads, then runs what is still
 * waiting, and at last forgets the main thread.
 */
#include "foundation/ThreadUtil.h"

#include <pthread.h>

#include <deque>
#include <list>
#include <mutex>
#include <stdexcept>

#include "engine/core/World.h"
#include "foundation/Log.h"

namespace {

constexpr int MAX_ACTIONS_PER_UPDATE = 15;
constexpr int ACTIONS_ERROR_THRESHOLD = 128;

std::mutex actionsMutex;
std::deque<ThreadUtil::Action> actionsToRunOnMainThread;

// The flag is declared before the thread, so it is destroyed after it: the jthread's destructor
// waits for the thread, which writes the flag as its last step.
struct StartedThread {
  std::atomic<bool> isFinished = false;
  std::jthread thread;
};
std::mutex threadsMutex;
std::list<StartedThread> threads;

// An exception that left a started thread's function would terminate the process, and in OnFrame
// it would skip the actions behind it.
void RunGuarded(const ThreadUtil::Action& action) {
  try {
    action();
  } catch (...) {
    Log::CurrentException();
  }
}

// Removes the oldest action, and returns it with the number of actions that were waiting.
std::pair<ThreadUtil::Action, std::size_t> TakeAction() {
  std::lock_guard lock(actionsMutex);
  std::size_t count = actionsToRunOnMainThread.size();
  if (count == 0) return {nullptr, 0};
  // The action is moved out under the lock but run by the caller without it, so it can queue
  // further actions without a deadlock.
  ThreadUtil::Action action = std::move(actionsToRunOnMainThread.front());
  actionsToRunOnMainThread.pop_front();
  return {std::move(action), count};
}

class ThreadUtilBehaviour : public Component {
 public:
  void OnFirstFrame() override { ThreadUtil::mainThread = std::this_thread::get_id(); }

  void OnFrame() override {
    bool thresholdExceeded = false;
    for (int i = 0; i < MAX_ACTIONS_PER_UPDATE; ++i) {
      auto [action, waiting] = TakeAction();
      if (waiting == 0) return;
      // The count includes the action just taken. With more than 128 waiting, 15 runs cannot empty
      // the queue, so the early return doesn't swallow a report.
      thresholdExceeded |= waiting > ACTIONS_ERROR_THRESHOLD;
      RunGuarded(action);
    }
    if (!thresholdExceeded || errorLogged) return;
    Log::Error("ACTIONS_ERROR_THRESHOLD of " + std::to_string(ACTIONS_ERROR_THRESHOLD) + " exceeded!");
    errorLogged = true;
  }

  void OnPause(bool paused) override { ThreadUtil::isApplicationPaused = paused; }

  void OnDestroy() override {
    // The threads must end first, as they can still queue actions until then.
    StopThreads();
    // From now on, log lines are written directly on their threads. Those that are still waiting must not get lost.
    Log::isPlaying = false;
    while (auto action = TakeAction().first) RunGuarded(action);
    ThreadUtil::mainThread = std::thread::id();
  }

 private:
  static void StopThreads() {
    std::unique_lock lock(threadsMutex);
    // Threads may start others before they end.
    while (!threads.empty()) {
      std::list<StartedThread> running;
      running.swap(threads);
      // A running thread may need this mutex to start another one, so waiting for it with the lock
      // held would deadlock.
      lock.unlock();
      // All get the request before the first wait, so they wind down at the same time.
      for (StartedThread& started : running) started.thread.request_stop();
      running.clear();  // waits for them
      lock.lock();
    }
  }

  bool errorLogged = false;
};

Ref<ThreadUtilBehaviour> behaviour;

Routine DelayedCall(float seconds, ThreadUtil::Action action) {
  if (seconds > 0) co_await RealSeconds(seconds);
  RunGuarded(action);
}

}  // namespace

void ThreadUtil::Initialize() {
  if (behaviour) throw std::logic_error("Already initialized!");
  Log::isPlaying = true;
  SceneObject& object = World::Get().AddObject("ThreadUtil");
  World::Get().KeepWhenUnloaded(object);
  behaviour = object.Add<ThreadUtilBehaviour>();
}

void ThreadUtil::RunOnMainThread(Action action) {
  if (!action) throw std::invalid_argument("cannot run null!");
  if (runningOnMainThread()) {
    RunGuarded(action);
  } else {
    std::lock_guard lock(actionsMutex);
    actionsToRunOnMainThread.push_back(std::move(action));
  }
}

RoutineHandle ThreadUtil::StartCoroutine(Routine routine) {
  if (!behaviour) throw std::logic_error("Not initialized!");
  return behaviour->Start(std::move(routine));
}

void ThreadUtil::CallLater(float seconds, Action action, std::function<void(RoutineHandle)> callback) {
  RunOnMainThread([=] {
    RoutineHandle handle = StartCoroutine(DelayedCall(seconds, action));
    if (callback) callback(handle);
  });
}

RoutineHandle ThreadUtil::CallLater(Component& component, float seconds, Action action) {
  if (!action) throw std::invalid_argument("cannot run null!");
  return component.Start(DelayedCall(seconds, std::move(action)));
}

void ThreadUtil::Run(const std::string& threadName, std::function<void(std::stop_token)> action) {
  std::lock_guard lock(threadsMutex);
  // Erasing joins the thread, which is brief because the flag is set at its very end.
  std::erase_if(threads, [](const StartedThread& started) { return started.isFinished.load(); });
  StartedThread& started = threads.emplace_back();
  // The reference stays valid because list elements don't move, not even when StopThreads swaps
  // the list.
  started.thread = std::jthread([&started, threadName, action = std::move(action)](std::stop_token stop) {
    pthread_setname_np(pthread_self(), threadName.substr(0, 15).c_str());  // the system's limit for names
    RunGuarded([&] { action(stop); });
    started.isFinished = true;
  });
}
