/*
 * Checks where SessionTracking draws the line between a break and a new session, and how it counts
 * days. The constructor of the fixture has already begun the first session when a test starts. The
 * test then moves the clock, either within a pause through Leave or around a Restart, which
 * creates a new tracking from the same store.
 */
#include "services/SessionTracking.h"

#include "services/ServicesTest.h"

namespace {

class SessionTest : public ServicesTest {
 protected:
  SessionTest() {
    subscription = SharedTracking::OnStartSession.Add([this] { ++sessionsReported; });
    Restart();
  }
  ~SessionTest() override { SharedTracking::OnStartSession.Remove(subscription); }

  void Restart() {
    // The old instance must be gone first, as Initialize throws if there is one already.
    SharedTracking::Clear();
    SharedTracking::Initialize({[] { return std::make_unique<SessionTracking>(); }});
  }
  // Pauses the app for a while.
  void Leave(std::chrono::seconds away) {
    SharedTracking::TrackApplicationPause(true);
    Clock::Get().Advance(double(away.count()));
    SharedTracking::TrackApplicationPause(false);
  }

  int sessionsReported = 0;
  int subscription;
};

using namespace std::chrono_literals;

}  // namespace

TEST_F(SessionTest, LongBreaksBeginASession) {
  EXPECT_EQ(SessionTracking::instance->sessionsCount(), 1);
  EXPECT_EQ(SessionTracking::instance->totalDaysActive(), 1);
  Clock::Get().Advance(10);
  Leave(299s);
  EXPECT_EQ(sessionsReported, 1);
  EXPECT_EQ(SessionTracking::instance->sessionLength(), 10);
  EXPECT_DOUBLE_EQ(Clock::Get().RealTime() - SessionTracking::instance->activeSecondsSinceStartup(), 299);

  // Exactly 300 seconds is no longer a short break, while 299 was.
  Leave(300s);
  EXPECT_EQ(sessionsReported, 2);
  EXPECT_EQ(SessionTracking::instance->sessionLength(), 0);
  EXPECT_EQ(SessionTracking::instance->totalDaysActive(), 1);
}

TEST_F(SessionTest, ASessionGoesOnAfterAQuickRestart) {
  SharedTracking::TrackApplicationPause(true);
  Clock::Get().Advance(60);
  Restart();
  EXPECT_EQ(sessionsReported, 1);
  // Without a pause before its end, the app can't know how long it was away.
  Restart();
  EXPECT_EQ(sessionsReported, 2);
}

TEST_F(SessionTest, DaysAreThoseOfTheCalendarHere) {
  // The clock starts at midnight UTC, which is 10:00 in this zone. 2 hours after 23:00 it is 1:00
  // on the next day, which continues the row. 48 hours later a day was left out, so the row is 1
  // again while the total grows to 3.
  Clock::Get().manualZone = 10h;
  Leave(13h);  // 23:00 local time
  EXPECT_EQ(SessionTracking::instance->activeDaysInARow(), 1);
  Leave(2h);
  EXPECT_EQ(SessionTracking::instance->activeDaysInARow(), 2);
  Leave(48h);
  EXPECT_EQ(SessionTracking::instance->activeDaysInARow(), 1);
  EXPECT_EQ(SessionTracking::instance->totalDaysActive(), 3);
  EXPECT_EQ(SessionTracking::instance->daysSinceLastSession(), 2);
  Clock::Get().manualZone = 0h;
}
