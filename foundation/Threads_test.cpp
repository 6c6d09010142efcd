/*
 * Tests how work passes between threads, frames and routines, from the main-thread queue to queued
 * routines, the shared internet check and state transitions. The fixture sets up ThreadUtil in the
 * world and moves the clock by hand, so a test decides when time passes and when a frame runs.
 * Results are mostly collected in `done`, whose order shows what ran when, and in the log lines of
 * `store`.
 */
#include <gmock/gmock.h>

#include <thread>

#include "engine/base/HttpClient.h"
#include "engine/core/World.h"
#include "foundation/ApplicationUtil.h"
#include "foundation/StateMachine.h"
#include "foundation/TestStore.h"
#include "foundation/ThreadUtil.h"
#include "foundation/Waiting.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The app's world with a manual clock and the main-thread queue.
class Frames : public testing::Test {
 protected:
  Frames() {
    Clock::Get().DriveByHand(NEVER);
    ThreadUtil::Initialize();
  }
  ~Frames() {
    // Destroys the ThreadUtil object, which ends its threads and runs the waiting actions, while
    // `store` and `done` still exist.
    World::Get().Clear();
    // The clock is shared by the tests, and one of them stops game time.
    Clock::Get().timeScale = 1;
  }

  void Pass(double seconds) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }
  // The temporary thread is joined at the end of the body, so the action has finished when this
  // returns.
  void OnOtherThread(std::function<void()> action) { std::jthread thread(std::move(action)); }

  TestStore store;
  std::vector<int> done;
};

struct Queue : CoroutineQueueComponent {};

enum class Colour { Red, Green };

}  // namespace

TEST_F(Frames, WorkFromOtherThreadsComesInPortions) {
  OnOtherThread([&] {
    for (int i = 0; i < 40; ++i) {
      ThreadUtil::RunOnMainThread([&, i] {
        if (i == 3) throw std::runtime_error("one of them fails");
        done.push_back(i);
      });
    }
  });
  // Each frame runs 15 actions. Number 3 throws and adds nothing, so the first frame gives 14 and
  // the second 29. The last 10 make 39, and the fourth frame finds an empty queue.
  for (std::size_t expected : {14, 29, 39, 39}) {
    World::Get().Frame();
    EXPECT_EQ(done.size(), expected);
  }
  EXPECT_TRUE(std::ranges::is_sorted(done));
  EXPECT_THROW(ThreadUtil::RunOnMainThread(nullptr), std::invalid_argument);
  EXPECT_THROW(ThreadUtil::Initialize(), std::logic_error);
}

TEST_F(Frames, ALongQueueIsReportedOnce) {
  for (int i = 0; i < 200; ++i) ThreadUtil::RunOnMainThread([] {});  // before the first frame, everything has to wait
  // The frames begin with 200, 185, 170, 155, 140 and 125 waiting actions. Five of them exceed
  // 128, but only one line is logged.
  for (int i = 0; i < 20; ++i) World::Get().Frame();
  EXPECT_THAT(store.lines, ElementsAre("E ACTIONS_ERROR_THRESHOLD of 128 exceeded!"));
}

TEST_F(Frames, LogLinesWaitForTheMainThread) {
  // A default id equals that of no running thread, so until the first frame even this thread
  // counts as another one.
  EXPECT_EQ(ThreadUtil::mainThread.load(), std::thread::id());
  World::Get().Frame();
  EXPECT_EQ(ThreadUtil::mainThread.load(), std::this_thread::get_id());
  OnOtherThread([] { Log::Warning("from afar"); });
  // Written at once, so it overtakes the earlier line, which waits for a frame.
  Log::Warning("from here");
  EXPECT_THAT(store.lines, ElementsAre("W from here"));
  World::Get().Frame();
  EXPECT_THAT(store.lines, ElementsAre("W from here", "W from afar"));
  OnOtherThread([] { Log::Warning("last words"); });
  // No frame follows, so the last line can only come from the emptying of the queue on
  // destruction.
  World::Get().Clear();
  EXPECT_THAT(store.lines, ElementsAre("W from here", "W from afar", "W last words"));
}

TEST_F(Frames, DelayedCallsRunInRealTime) {
  World::Get().Frame();
  Clock::Get().timeScale = 0;
  SceneObject& object = World::Get().AddObject("owner");
  Component& component = object.Add<Queue>();
  RoutineHandle stopped;
  // Without a delay there is no wait, so on the main thread the action has run before CallLater
  // returns.
  ThreadUtil::CallLater(0, [&] { done.push_back(0); });
  EXPECT_THAT(done, ElementsAre(0));
  ThreadUtil::CallLater(2, [&] { done.push_back(2); });
  ThreadUtil::CallLater(component, 2, [&] { done.push_back(3); });
  ThreadUtil::CallLater(
      1, [&] { done.push_back(1); }, [&](RoutineHandle handle) { stopped = handle; });
  // The callback was called inside CallLater, as this is the main thread, so the handle is already
  // set.
  stopped.Stop();
  Pass(1.9);
  // Cancels the component's call 0.1 seconds before it is due. At 2.1 seconds only the call that
  // belongs to no object is left to run.
  object.SetActive(false);
  EXPECT_THAT(done, ElementsAre(0));
  Pass(0.2);
  EXPECT_THAT(done, ElementsAre(0, 2));
}

TEST_F(Frames, ThreadsEndWithTheApp) {
  std::atomic<bool> ended = false;
  ThreadUtil::Run("a thread with a long name", [&](std::stop_token stop) {
    while (!stop.stop_requested()) std::this_thread::yield();
    // This thread starts only after the stop request to the first one, so it is missing from the
    // batch that is being stopped. Shutdown has to look at the list again to end it, too.
    ThreadUtil::Run("its successor", [&](std::stop_token alsoStop) {
      while (!alsoStop.stop_requested()) std::this_thread::yield();
      ended = true;
    });
  });
  ThreadUtil::Run("fails", [](std::stop_token) { throw std::runtime_error("logged"); });
  EXPECT_EQ(ThreadUtil::Compute("answers", [](std::stop_token) { return 42; }).get(), 42);
  auto failure =
      ThreadUtil::Compute("fails, too", [](std::stop_token) -> int { throw std::runtime_error("not logged"); });
  // The packaged task keeps the exception for the future, so it doesn't reach the guard that would
  // log it.
  EXPECT_THROW(failure.get(), std::runtime_error);
  World::Get().Clear();
  EXPECT_TRUE(ended);
}

TEST_F(Frames, QueuedRoutinesRunOneAfterTheOther) {
  // Adds i at the start and -i at the end, so a missing negative number shows a routine that
  // didn't finish.
  auto step = [](std::vector<int>* done, int i, bool fails) -> Routine {
    done->push_back(i);
    co_await Seconds(1);
    if (fails) throw std::runtime_error("a popup fails");
    done->push_back(-i);
  };
  SceneObject& object = World::Get().AddObject("popups");
  Queue& queue = object.Add<Queue>();
  for (int i = 1; i <= 4; ++i) queue.QueueCoroutine(step(&done, i, i == 2));
  EXPECT_THAT(done, ElementsAre(1));
  // Disabling the component, unlike deactivating its object, leaves the current routine running:
  // -1 still follows.
  queue.SetEnabled(false);
  queue.SetEnabled(true);
  for (int i = 0; i < 10; ++i) Pass(0.3);
  // Three seconds have passed. The second routine failed after its wait, so there is no -2, but
  // the third has started nevertheless.
  EXPECT_THAT(done, ElementsAre(1, -1, 2, 3));
  // Deactivating the object ends the current routine. The next one starts when it is active again.
  object.SetActive(false);
  Pass(0.3);
  object.SetActive(true);
  EXPECT_THAT(done, ElementsAre(1, -1, 2, 3, 4));
  queue.QueueCoroutine(step(&done, 5, false));
  EXPECT_FALSE(queue.IsCoroutineQueueEmpty());
  // Drops the waiting fifth routine and also ends the fourth, so neither -4 nor 5 appears later.
  queue.Reset();
  EXPECT_TRUE(queue.IsCoroutineQueueEmpty());
  for (int i = 0; i < 10; ++i) Pass(0.3);
  EXPECT_THAT(done, ElementsAre(1, -1, 2, 3, 4));
}

TEST_F(Frames, AQueuedRoutineMayQueueAnother) {
  // A lambda cannot name itself, so it gets itself as `next` to create the following routine.
  auto step = [](Queue* queue, std::vector<int>* done, int i, auto& next) -> Routine {
    done->push_back(i);
    // The third one also stops everything, including itself.
    if (i == 3) queue->Reset();
    // Comes after the reset, so the fourth routine stays in the queue although the third is
    // stopped. The third gets no further than its next wait, hence no -3.
    if (i % 2 == 1) queue->QueueCoroutine(next(queue, done, i + 1, next));
    co_await NextFrame();
    done->push_back(-i);
  };
  for (int first : {1, 3}) {
    Queue& queue = World::Get().AddObject("popups").Add<Queue>();
    queue.QueueCoroutine(step(&queue, &done, first, step));
    for (int i = 0; i < 5; ++i) Pass(0.1);
  }
  EXPECT_THAT(done, ElementsAre(1, -1, 2, -2, 3, 4, -4));
}

TEST_F(Frames, WaitingTogetherAndWithALimit) {
  Component& component = World::Get().AddObject("waiting").Add<Queue>();
  auto after = [](float seconds) -> Routine { co_await Seconds(seconds); };
  auto together = [](ParallelCoroutine all, std::vector<int>* done) -> Routine {
    co_await all.WaitForAll();
    done->push_back(1);
  };
  auto limited = [](float seconds, std::vector<int>* done) -> Routine {
    double end = Clock::Get().RealTime() + seconds;
    // The limit is one second: the condition is met after 0.7 seconds, which gives 2, but not
    // after 1.5, which gives 3.
    bool met = co_await WaitUntilWithTimeout(1, [&] { return Clock::Get().RealTime() >= end; });
    done->push_back(met ? 2 : 3);
  };
  auto failing = []() -> Routine {
    co_await NextFrame();
    throw std::runtime_error("logged");
  };
  auto guarded = [](Routine inner, std::vector<int>* done) -> Routine {
    // The inner routine's exception ends here, so the next line still runs.
    co_await CoroutineUtil::Try(std::move(inner));
    done->push_back(4);
  };
  ParallelCoroutine all;
  all.Add(component.Start(after(0.5f)));
  all.Add(component.Start(after(0.2f)));
  component.Start(together(std::move(all), &done));
  component.Start(limited(0.7f, &done));
  component.Start(limited(1.5f, &done));
  component.Start(guarded(failing(), &done));
  for (int i = 0; i < 20; ++i) Pass(0.1);
  // The guarded failure comes first, after a frame or so. The pair is complete at 0.5 seconds,
  // when its slower part ends, followed by 0.7 and the limit at 1.
  EXPECT_THAT(done, ElementsAre(4, 1, 2, 3));
}

TEST_F(Frames, InAGuardedRoutineEachPartFailsAlone) {
  // Fails either before its first wait or after a frame, as the two cases could be handled
  // differently.
  auto part = [](bool atOnce) -> Routine {
    if (!atOnce) co_await NextFrame();
    throw std::runtime_error("logged");
  };
  auto whole = [](Routine first, Routine second, std::vector<int>* done) -> Routine {
    co_await std::move(first);
    done->push_back(1);
    co_await std::move(second);
    done->push_back(2);
  };
  Component& component = World::Get().AddObject("parts").Add<Queue>();
  // Without a guard, the first part's exception also ends the routine that awaits it, so not even
  // 1 is added.
  component.Start(whole(part(true), part(false), &done));
  Pass(0.1);
  EXPECT_THAT(done, IsEmpty()) << "nobody guards it";
  // The guard also covers the awaited parts: each failure ends just that part, and the whole
  // continues to 2.
  component.Start(CoroutineUtil::Try(whole(part(true), part(false), &done)));
  Pass(0.1);
  EXPECT_THAT(done, ElementsAre(1, 2));
}

TEST_F(Frames, WhoAsksForTheInternetSharesOneRequest) {
  ScriptedHttpClient client;
  ApplicationUtil::pingUrl = [] { return "https://example.com/ping"; };
  auto ask = [&] { ApplicationUtil::CheckInternetConnection([&](bool reachable) { done.push_back(reachable); }); };
  World::Get().Frame();
  Pass(20);
  ask();
  ApplicationUtil::CheckInternetConnection([&](bool) {
    ask();  // answered by the next request
    throw std::runtime_error("logged");
  });
  // The third question, from another thread, joins the same request and is answered although the
  // callback before it throws.
  OnOtherThread(ask);
  Pass(1);
  ASSERT_EQ(client.exchanges.size(), 1u);
  EXPECT_EQ(client.exchanges[0]->request.method, "HEAD");
  client.exchanges[0]->Answer(200);
  Pass(0.1);
  EXPECT_THAT(done, ElementsAre(1, 1));

  // After 9.8 more seconds there is still no second request for the question asked in the
  // callback; it follows within the next 0.6.
  for (int i = 0; i < 49; ++i) Pass(0.2);
  EXPECT_EQ(client.exchanges.size(), 1u);
  for (int i = 0; i < 3; ++i) Pass(0.2);
  ASSERT_EQ(client.exchanges.size(), 2u);
  // 204 is a success in HTTP, but here only the expected 200 counts, so the answer is 0.
  client.exchanges[1]->Answer(204);
  Pass(0.1);
  EXPECT_THAT(done, ElementsAre(1, 1, 0));
  // The function is static and would otherwise stay set for later tests.
  ApplicationUtil::pingUrl = nullptr;
}

TEST_F(Frames, TheCountryIsTheFirstWordOfTheAnswer) {
  ScriptedHttpClient client;
  std::vector<std::string> codes;
  // Blanks around the code and further lines are ignored. Markup, an empty body and a longer word
  // give no code, nor does a 404 with a valid one.
  for (auto [status, body] : {std::pair{200, " IT\n"},
                              {200, "at\n203.0.113.7"},
                              {200, "<html>Sign in"},
                              {200, ""},
                              {200, "Welcome"},
                              {404, "IT"}}) {
    ApplicationUtil::DetectCountryCode([&](auto code) { codes.push_back(code.value_or("none")); }, "https://where");
    client.exchanges.back()->Answer(status, body);
    Pass(0.1);
  }
  EXPECT_THAT(codes, ElementsAre("IT", "at", "none", "none", "none", "none"));
}

TEST_F(Frames, OnlyOneThreadWinsATransition) {
  StateMachine<Colour> machine(Colour::Red);
  std::atomic<int> wins = 0;
  {
    // The inner block ends by joining the racers, so `wins` is final when it is checked.
    std::vector<std::jthread> racers;
    for (int i = 0; i < 4; ++i) racers.emplace_back([&] { wins += machine.Transition(Colour::Red, Colour::Green); });
  }
  EXPECT_EQ(wins, 1);
  EXPECT_TRUE(machine.IsIn({Colour::Red, Colour::Green}));
  EXPECT_FALSE(machine.IsIn({}));
  // The three losers warned on their own threads, so their lines need a frame to arrive.
  World::Get().Frame();
  EXPECT_THAT(store.lines, testing::Each("W Wrong state when going to Green: Green instead of Red"));
  EXPECT_EQ(store.lines.size(), 3u);
}

TEST(DelegateUtil, OneFailingHandlerDoesNotStopTheOthers) {
  Multicast<int> handlers;
  int sum = 0;
  handlers.Add([&](int i) { sum += i; });
  int failing = handlers.Add([](int) { throw std::runtime_error("logged"); });
  handlers.Add([&](int i) { sum += 10 * i; });
  // Adds 2 and 20 and gets past the failing handler between them.
  DelegateUtil::Invoke(handlers, 2);
  EXPECT_EQ(sum, 22);
  EXPECT_ANY_THROW(handlers.Raise(2));
  handlers.Remove(failing);
  handlers.Raise(2);
  // Raise doesn't catch: the aborted call added 2 before the failure, and the last one adds 22, so
  // 22 + 2 + 22 = 46.
  EXPECT_EQ(sum, 46);
}
