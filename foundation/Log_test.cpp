#include "foundation/Log.h"

#include <gmock/gmock.h>

#include "engine/base/Clock.h"
#include "engine/base/EngineLog.h"
#include "foundation/Enforce.h"
#include "foundation/EventCounter.h"
#include "foundation/SessionInfo.h"
#include "foundation/TestStore.h"
#include "foundation/ThreadUtil.h"
#include "foundation/Timers.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class LogTest : public testing::Test {
 protected:
  LogTest() {
    Clock::Get().DriveByHand(NEVER);
    Log::FilterLogging(false);
  }
  ~LogTest() {
    EngineLog::Unsubscribe(subscription);
    SessionInfo::instance = nullptr;
  }

  TestStore log;
  std::vector<EngineLog::Entry> written;
  int subscription = EngineLog::Subscribe([this](const EngineLog::Entry& entry) { written.push_back(entry); });
};

struct FakeSession : SessionInfo {
  double activeSecondsSinceStartup() const override { return seconds; }
  int sessionsCount() const override { return 1; }
  double seconds = 100;
};

}  // namespace

TEST_F(LogTest, PlainLinesAreHiddenAfterTheFirstInfoLine) {
  std::vector<std::string> appended;
  int id = Log::MessageAppender.Add([&](Log::Type, const std::string& line) { appended.push_back(line); });
  Log::Debug("seen");
  Log::Info("{braces}");
  Log::Debug("hidden");
  Log::Error("with a trace");
  Log::Warning(std::string_view());
  PrefixedLog("Board").Info("");
  Log::MessageAppender.Remove(id);
  EXPECT_THAT(appended, ElementsAre("seen", "{braces}", "hidden", "with a trace", "Board - "));
  ASSERT_EQ(written.size(), 4u);
  EXPECT_EQ(written[0].text, "seen");
  EXPECT_EQ(written[1].text, "{braces}");
  EXPECT_EQ(written[1].stackTrace, "");
  EXPECT_NE(written[2].stackTrace, "");
}

TEST_F(LogTest, FaultsOfAnotherThreadTellWhereTheyWereThrown) {
  auto traceOf = [&](std::function<int(std::stop_token)> function) {
    try {
      return ThreadUtil::Compute("Fault", std::move(function)).get(), std::string();
    } catch (...) {
      Log::CurrentException();
      return written.back().stackTrace;
    }
  };
  std::string first = traceOf([](std::stop_token) -> int { throw std::runtime_error("a"); });
  std::string second = traceOf([](std::stop_token) -> int { throw std::logic_error("b"); });
  EXPECT_NE(first, "");
  EXPECT_NE(first, second);
}

TEST_F(LogTest, FailingSubscribersReachNobody) {
  int line = Log::MessageAppender.Add([](auto&&...) { throw std::runtime_error("a"); });
  int exception = Log::ExceptionAppender.Add([](auto&&...) { throw std::runtime_error("b"); });
  Log::Warning("text");
  Log::Exception(std::make_exception_ptr(std::runtime_error("c")));
  Log::MessageAppender.Remove(line);
  Log::ExceptionAppender.Remove(exception);
  ASSERT_EQ(written.size(), 4u);
  EXPECT_THAT(written[1].text, testing::HasSubstr("(a)"));
  EXPECT_THAT(written[2].text, testing::HasSubstr("(c)"));
  EXPECT_THAT(written[3].text, testing::HasSubstr("(b)"));
}

TEST_F(LogTest, SubscribersMayLogThemselves) {
  int id = Log::MessageAppender.Add([](Log::Type, const std::string& line) { Log::Warning("heard " + line); });
  int raw = EngineLog::Subscribe([](const EngineLog::Entry& entry) { EngineLog::Warning("wrote " + entry.text); });
  Log::Info("a");
  Log::MessageAppender.Remove(id);
  EngineLog::Unsubscribe(raw);
  std::vector<std::string> texts;
  for (const EngineLog::Entry& entry : written) texts.push_back(entry.text);
  EXPECT_THAT(texts, ElementsAre("a", "heard a"));
}

TEST_F(LogTest, ChecksTellWhatFailedAndWhere) {
  auto unasked = []() -> std::string { throw std::logic_error("the message of a check that holds"); };
  EXPECT_TRUE(Enforce::True(true, unasked));
  EXPECT_TRUE(Enforce::Equal(3, 3u, unasked));
  EXPECT_TRUE(Enforce::InRange(0, 0, 5));
  EXPECT_TRUE(Enforce::GreaterThan(std::size_t(0), -1));
  EXPECT_TRUE(Enforce::GreaterThanOrEqual(NAN, NAN));
  EXPECT_TRUE(Enforce::LessThan(NAN, -1) && Enforce::GreaterThan(INT_MIN, NAN));
  EXPECT_THAT(log.lines, IsEmpty());

  std::vector<int> a{1, 2}, b{1, 2, 3};
  int* none = nullptr;
  int line = __LINE__;
  EXPECT_FALSE(Enforce::True(false));
  EXPECT_FALSE(Enforce::Equal(3, 4, [] { return "m"; }));
  EXPECT_FALSE(Enforce::InRange(5, 0, 5, std::string("m")));
  EXPECT_FALSE(Enforce::GreaterThan(NAN, 1.0));
  EXPECT_FALSE(Enforce::NotNull(none));
  EXPECT_FALSE(Enforce::SequenceEqual(a, b));
  EXPECT_FALSE(SoftEnforce::False(true, "m"));
  EXPECT_FALSE(SoftEnforce::InRange(9, 0, 5, "m"));
  auto caller = [&](int offset) { return ", caller:TestBody:" + std::to_string(line + offset); };
  EXPECT_THAT(log.lines, ElementsAre("E Enforce failed ('True'): " + caller(1),
                                     "E Enforce failed: '3' should equal '4': m" + caller(2),
                                     "E Enforce failed - '5' should be >= '0' and < '5', but isn't: m" + caller(3),
                                     "E Enforce failed - 'NaN' should be > '1', but isn't: " + caller(4),
                                     "E Enforce failed - value is null: " + caller(5),
                                     "E Enforce failed: '[1, 2]' should equal '[1, 2, 3]': " + caller(6),
                                     "W SoftEnforce failed ('False'): m, caller:TestBody",
                                     "W SoftEnforce failed - '9' should be >= '0' and < '5', but isn't: m"));
}

TEST_F(LogTest, SlowWorkIsReportedOnce) {
  auto work = [](int ms, WorkLimits limits = {}) {
    PrefixedLogWithTimer scope("Load", limits);
    Clock::Get().Advance(ms / 1000.0 + 1e-6);
  };
  work(200);
  work(300);
  work(700);
  work(700, {.limitForError = 1000, .limitForWarning = 500});
  EXPECT_THAT(log.lines, ElementsAre("W Load - Function took too long! - time taken:300ms",
                                     "E Load - Function took way too long! - time taken:700ms",
                                     "W Load - Function took too long! - time taken:700ms"));
  log.lines.clear();
  {
    auto scope = PrefixedLogWithTimer::DoStartupProfiling("Start");
    Clock::Get().Advance(8.0001);
    scope.CheckElapsedTime("ads");
    Clock::Get().Advance(100);
  }
  EXPECT_THAT(log.lines, ElementsAre("W Start:ads - Function took too long! - time taken:8000ms"));
  EXPECT_EQ(written[written.size() - 2].text, "Start:ads - Time taken:8000ms");

  log.lines.clear();
  {
    PrefixedLogWithTimer scope("Load", {.limitForError = 1000, .limitForWarning = 500});
    Clock::Get().Advance(0.7001);
    scope.CheckElapsedTime("read", {.limitForError = 650, .resetTimer = true});
    scope.CheckElapsedTime("parsed", {.limitForWarning = 0});
    Clock::Get().Advance(0.4);
    scope.CheckElapsedTime("shown");
  }
  EXPECT_THAT(log.lines, ElementsAre("E Load:read - Function took way too long! - time taken:700ms"));
}

TEST_F(LogTest, PauseFreeTimersStandStillWithTheSession) {
  FakeSession session;
  SessionInfo::instance = &session;
  TimerExcludingAppPauses timer;
  PausableTimerExcludingAppPauses pausable;
  Timer wall;
  CountdownTimer<TimerExcludingAppPauses> countdown(500);
  Clock::Get().Advance(60);
  EXPECT_EQ(timer.Ms(), 0);
  EXPECT_EQ(wall.Ms(), 60000);
  session.seconds += 0.5;
  EXPECT_FALSE(countdown.Finished());
  session.seconds += 0.001953125;
  EXPECT_TRUE(countdown.Finished());
  countdown.Reset(-1);
  EXPECT_FALSE(countdown.Finished());
  EXPECT_EQ(countdown.Limit(), 500);

  pausable.Reset();
  session.seconds += 2;
  pausable.Pause();
  session.seconds += 5;
  EXPECT_EQ(pausable.Ms(), 2000);
  pausable.Unpause();
  session.seconds += 1;
  EXPECT_EQ(pausable.Ms(), 3000);
  EXPECT_THAT(log.lines, IsEmpty());
  pausable.Unpause();
  EXPECT_EQ(pausable.Ms(), 3000);
  EXPECT_EQ(log.lines.size(), 1u);

  timer.SetSeconds(3);
  timer.Subtract(1, true);
  EXPECT_EQ(timer.Ms(), 2000);
  timer.Subtract(5, true);
  EXPECT_EQ(timer.Ms(), 0);
}

TEST_F(LogTest, EventCounterKnowsTheLastSixteen) {
  EventCounter counter;
  EXPECT_EQ(counter.LastTimeMsOrMax(), INT64_MAX);
  for (int i = 0; i < 20; ++i) {
    counter.AddEvent();
    Clock::Get().Advance(1);
  }
  EXPECT_EQ(counter.Count, 20);
  EXPECT_EQ(counter.LastTimeMsOrMax(), 1000);
  EXPECT_EQ(counter.TimeMsOrMaxForNBack(15), 16000);
  EXPECT_EQ(counter.TimeMsOrMaxForNBack(16), INT64_MAX);
}
