/*
 * Checks random numbers, rotations, the clock and the log, each on objects with known input, so
 * that the results don't depend on the real time or on chance.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Clock.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Random.h"

using namespace std::chrono;

TEST(Random, SameSeedGivesSameSequenceWithinBounds) {
  Random a(7), b(7), c(8);
  bool differs = false;
  std::set<int> seen;
  // Both generators must be asked in the same order, as each call moves the sequence on. The 2000
  // draws make it practically certain that all seven values turn up.
  for (int i = 0; i < 2000; ++i) {
    int value = a.Range(-3, 4);
    ASSERT_EQ(value, b.Range(-3, 4));
    differs |= value != c.Range(-3, 4);
    seen.insert(value);
    float f = a.Value();
    ASSERT_EQ(f, b.Value());
    ASSERT_TRUE(f >= 0 && f <= 1);
  }
  EXPECT_EQ(seen, (std::set{-3, -2, -1, 0, 1, 2, 3}));
  EXPECT_TRUE(differs);
  // The upper bound is excluded, so these ranges are empty and give the lower bound.
  EXPECT_EQ(a.Range(5, 5), 5);
  EXPECT_EQ(a.Range(5, 2), 5);
}

TEST(Quaternion, EulerAnglesComeBack) {
  for (Vec3 degrees : {Vec3{0, 0, 0}, {30, 200, 310}, {350, 10, 90}, {0, 180, 45}}) {
    Vec3 v{1, 2, 3};
    Quaternion turn = Quaternion::FromEuler(degrees);
    // Compares turned vectors instead of angles, since different Euler angles can describe the
    // same rotation.
    Vec3 difference = Quaternion::FromEuler(turn.Euler()) * v - turn * v;
    EXPECT_LT(difference.Length(), 1e-4f) << degrees.x << " " << degrees.y << " " << degrees.z;
  }
  EXPECT_LT((Quaternion::AroundZ(90) * Vec3{1, 0, 0} - Vec3{0, 1, 0}).Length(), 1e-6f);
  // Opposite directions are the special case: their cross product is zero and yields no axis.
  EXPECT_LT((Quaternion::Between({1, 0, 0}, {-1, 0, 0}) * Vec3{1, 0, 0} - Vec3{-1, 0, 0}).Length(), 1e-5f);
}

TEST(Clock, DrivenByHandScalesGameTimeOnly) {
  Clock clock;
  clock.DriveByHand(sys_days{2024y / 2 / 29} + 23h + 59min + 59s);
  clock.BeginFrame();
  double real = clock.RealTime(), game = clock.Time();
  clock.timeScale = 0.5;
  clock.Advance(0.25);
  clock.BeginFrame();
  EXPECT_NEAR(clock.RealTime() - real, 0.25, 1e-9);
  EXPECT_NEAR(clock.Time() - game, 0.125, 1e-6);
  clock.Advance(3600);
  clock.BeginFrame();
  // The step of a frame is capped, though a whole hour has passed on the clock.
  EXPECT_LT(clock.DeltaTime(), 0.2f);
  clock.manualZone = 2h;
  // One second before midnight plus 0.25 and 3600 seconds is 00:59:59.25, the day after the leap
  // day.
  EXPECT_EQ(floor<days>(clock.UtcNow()), sys_days{2024y / 3 / 1});
  EXPECT_EQ(clock.LocalNow().time_since_epoch() - clock.UtcNow().time_since_epoch(), 2h);
}

TEST(EngineLog, SubscribersHearWhatIsWritten) {
  std::vector<std::string> heard;
  int subscription = EngineLog::Subscribe([&](const EngineLog::Entry& entry) { heard.push_back(entry.text); });
  try {
    // The braces must come through as they are, not as places for format arguments.
    throw std::runtime_error("no {cards} left");
  } catch (...) {
    EngineLog::CurrentException("dealing");
  }
  // The subscriber refers to a local variable, so it has to go before that does.
  EngineLog::Unsubscribe(subscription);
  EngineLog::Info("unheard");
  EXPECT_EQ(heard, std::vector<std::string>{"dealing: std::runtime_error (no {cards} left)"});
}
