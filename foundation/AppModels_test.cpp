/*
 * Checks the app's stored records, its rating question, store links, quitting, number formats and
 * list of apps against a TestStore and a clock that is moved by hand. The fixture clears the
 * container before and after each test, so that records registered or found in one don't reach the
 * next. Several tests read the raw keys of the store, which pins the stored format, and create a
 * second record to show that it loads what the first one saved.
 */
#include <gmock/gmock.h>

#include "engine/base/Platform.h"
#include "foundation/ApplicationUtil.h"
#include "foundation/BuildSettings.h"
#include "foundation/Container.h"
#include "foundation/GameUser.h"
#include "foundation/MarovexApp.h"
#include "foundation/RateApp.h"
#include "foundation/SessionInfo.h"
#include "foundation/SettingsModel.h"
#include "foundation/Statistics.h"
#include "foundation/TemporalHighscores.h"
#include "foundation/TestStore.h"
#include "foundation/User.h"

using namespace std::chrono;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Registers itself as the current session for as long as it lives. Tests that create none run
// without a session.
struct Session : SessionInfo {
  Session() { instance = this; }
  ~Session() { instance = nullptr; }
  double activeSecondsSinceStartup() const override { return 0; }
  int sessionsCount() const override { return count; }
  int count = 1;
};

// Wants to ask at exactly the second trigger of a session, which leaves the other conditions to
// the base class.
struct EagerRateApp : RateApp {
  bool ShouldAskNow() override { return triggersInSessionCount == 2; }
};

class AppModels : public testing::Test {
 protected:
  AppModels() {
    Container::instance().Clear();
    // At noon, advancing by whole days changes the date by just as many.
    Clock::Get().DriveByHand(sys_days{2026y / 3 / 1} + 12h);
  }
  ~AppModels() { Container::instance().Clear(); }

  std::string Stored(std::string_view key) { return Store::Get().GetString(key, "absent"); }

  TestStore store;
};

}  // namespace

TEST_F(AppModels, TheUserIsOneRecordUnderItsBaseName) {
  Container::instance().RegisterSingleton<User, VellumoUser>();
  // The extra parentheses keep the comma between the template arguments from splitting the macro's
  // arguments.
  EXPECT_THROW((Container::instance().RegisterSingleton<User, VellumoUser>()), std::logic_error);
  EXPECT_THROW(RateApp::instance(), std::logic_error);

  VellumoUser& user = VellumoUser::instance();
  EXPECT_EQ(&user, &User::instance());
  EXPECT_FALSE(user.startConsentGiven() || user.targetedAds);
  EXPECT_TRUE(user.hapticFeedbackEnabled);
  EXPECT_EQ(user.firstAppVersionAsVersion, Version());
  EXPECT_EQ(user.id().size(), 32u);

  user.AppInstalled();
  user.startConsentGivenAt = Clock::Get().UtcNow();
  user.hapticFeedbackEnabled = false;
  user.Save();
  EXPECT_EQ(Stored("User.firstAppVersion"), BuildSettings::APP_VERSION);
  EXPECT_EQ(Stored("User.startConsentGivenAt"), "2026-03-01 12:00:00Z");
  EXPECT_EQ(Store::Get().GetInt("User.haptic", 5), 0);

  // A second record reads what the first one saved, as both use keys that begin with the base name
  // User.
  VellumoUser later;
  EXPECT_TRUE(later.startConsentGiven());
  EXPECT_FALSE(later.hapticFeedbackEnabled);
  EXPECT_EQ(later.id(), user.id());
  EXPECT_EQ(later.firstAppVersionAsVersion, (Version{1, 0, 0, 0}));
  EXPECT_THAT(store.lines, IsEmpty());
  // One part only, a letter, an empty part, five parts, a sign, and a number beyond 32 bits: each
  // gives the default version and adds one entry to store.lines, hence the 6 below.
  for (const char* text : {"1", "1.x", "1..2", "1.2.3.4.5", "-1.2", "1.99999999999"}) {
    later.SetFirstAppVersion(text);
    EXPECT_EQ(later.firstAppVersionAsVersion, Version());
  }
  EXPECT_EQ(store.lines.size(), 6u);
}

TEST_F(AppModels, LevelNumbersAndSettings) {
  GameUser& game = GameUser::FindOrInitialize("2048");
  int saves = 0;
  game.OnSaved.Add([&] { ++saves; });
  game.IncreaseLevelNumber();
  EXPECT_EQ(&GameUser::FindOrInitialize("2048"), &game);
  EXPECT_EQ(saves, 1);
  EXPECT_EQ(Store::Get().GetInt("GameUser.2048.levelNumber", 0), 1);
  // Created directly and not found in the container, this record can only have the number from the
  // store.
  EXPECT_EQ(GameUser("2048").levelNumber, 1);

  SettingsModel settings;
  settings.volume = 0.25f;
  settings.Save();
  EXPECT_EQ(Store::Get().GetFloat("SettingsModel.volume", 0), 0.25f);
  // This field was never set here. As the fallback is 0, the 1 shows that Save writes untouched
  // defaults too.
  EXPECT_EQ(Store::Get().GetFloat("SettingsModel.fpsTargetStep", 0), 1);
}

TEST_F(AppModels, NewStatisticsGoOnTopOrToTheEnd) {
  using namespace Statistics;
  const std::vector<Statistic> old{{"a", 1}, {"b", 2}, {"c", 3}}, news{{"b", 5}, {"d", 1.5f}};
  SetStatistics("2048", Difficulty::Easy, old);
  // The key b is in both lists: its new value replaces the old one and moves with the news. Top
  // gives b, d, a, c, and End gives a, c, b, d.
  UpdateStatistics("2048", Difficulty::Easy, news, Place::Top);
  EXPECT_EQ(Stored("Model.statistics.stats_2048_Easy"),
            R"([{"key":"b","value":"5"},{"key":"d","value":"1.50"},{"key":"a","value":"1"},{"key":"c","value":"3"}])");
  SetStatistics("2048", Difficulty::Easy, old);
  UpdateStatistics("2048", Difficulty::Easy, news, Place::End);
  EXPECT_THAT(GetStatistics("2048", Difficulty::Easy), ElementsAre(old[0], old[2], news[0], news[1]));
  EXPECT_THAT(GetStatistics("2048", Difficulty::Hard), IsEmpty());
}

TEST_F(AppModels, TheRatingQuestionFollowsTheRule) {
  EXPECT_FALSE(EagerRateApp().Trigger());  // sessions are not tracked
  Session session;
  EagerRateApp rate;
  // Each round is a new session, in which the count restarts: the first trigger makes it 1, the
  // second makes it 2 and asks. Three rounds of two triggers give the 6 and the 3 expected below.
  for (int i = 0; i < 4; ++i) {
    EXPECT_FALSE(rate.Trigger());
    EXPECT_EQ(rate.triggersInSessionCount, 1);
    EXPECT_EQ(rate.Trigger(), i < 3);
    ++session.count;
    if (i == 2) break;
  }
  // After three askings a trigger is turned down before it is counted, so triggersCount stays at
  // 6.
  EXPECT_FALSE(rate.Trigger());
  EXPECT_EQ(rate.triggersCount, 6);
  EXPECT_EQ(EagerRateApp().askedCount, 3);
  // Reset so that the number of askings can't be what turns down the next trigger.
  rate.askedCount = 0;
  rate.disliked = true;
  EXPECT_FALSE(rate.Trigger());
  EXPECT_EQ(rate.triggersCount, 6);
}

TEST_F(AppModels, BestsOfDaysWeeksAndAllTime) {
  auto pass = [](int days) { Clock::Get().Advance(days * 86400.0); };
  TemporalHighscores& scores = TemporalHighscores::FindOrInitialize("2048");
  EXPECT_EQ(&scores, &TemporalHighscores::FindOrInitialize("2048", 0));
  EXPECT_EQ(scores.GetMonth(), 0);
  scores.TrackScore(120);
  EXPECT_EQ(Stored("TemporalHighscores.2048.0.dailyScores"), "120");
  scores.TrackScore(80);
  // A lower score leaves the best of the day alone, and a higher one replaces it. The fraction is
  // stored, but GetToday returns whole numbers.
  scores.TrackScore(150.5);
  EXPECT_EQ(scores.GetToday(), 150);
  pass(3);
  EXPECT_EQ(scores.GetToday(), 0);
  EXPECT_EQ(scores.GetWeek(), 150);
  // Reading the scores on a later day doesn't rewrite the store; only the next TrackScore shifts
  // the list.
  EXPECT_EQ(Stored("TemporalHighscores.2048.0.dailyScores"), "150.5");
  scores.TrackScore(1234567890123456789.0);
  // The newest day comes first: today, two days without a score, and the 150.5 from three days
  // ago.
  EXPECT_EQ(Stored("TemporalHighscores.2048.0.dailyScores"), "1.2345678901234568E+18,0,0,150.5");
  EXPECT_EQ(Stored("TemporalHighscores.2048.0.dateOfLastDailyScore"), "2026-03-04 00:00:00Z");

  // The large score is now 29 days old, which is still within the month but not the week. One more
  // day makes it 30, and the month is empty.
  pass(29);
  TemporalHighscores later("2048", 0);
  EXPECT_EQ(later.GetWeek(), 0);
  // The nearest double to the tracked number, as doubles of this size are 256 apart. The stored
  // text has enough digits to give the same double again.
  EXPECT_EQ(later.GetMonth(), 1234567890123456768);
  pass(1);
  EXPECT_EQ(later.GetMonth(), 0);
  EXPECT_EQ(later.GetAllTime(), 1234567890123456768);
  // Even if the clock is set back to before the last score, a new one counts for today.
  pass(-5);
  later.TrackScore(7);
  EXPECT_EQ(later.GetToday(), 7);

  // One unreadable entry makes the month 0, though the 1 before it could be read.
  Store::Get().SetString("TemporalHighscores.2048.0.dailyScores", "1,x");
  EXPECT_EQ(TemporalHighscores("2048", 0).GetMonth(), 0);
}

TEST_F(AppModels, TheIdOfARecordLeadsToItsEntries) {
  TemporalHighscores("2048", 3).TrackScore(50);
  TemporalHighscores scores("2048.1");
  EXPECT_EQ(scores.GetAllTime(), 0);
  // The storage id decides which entries are loaded, whatever game and level the record was
  // created with.
  scores.storageId = TemporalHighscores::GetStorageId("2048", 3);
  scores.Load();
  EXPECT_EQ(scores.GetToday(), 50);
  // Moves the 50 from today to yesterday, so it leaves the day but stays in the week.
  scores.ShiftDailyScores(1);
  EXPECT_EQ(scores.GetToday(), 0);
  EXPECT_EQ(scores.GetWeek(), 50);
  const TemporalHighscores& kept = TemporalHighscores::FindOrInitialize("flow", 2);
  EXPECT_EQ(kept.gameId, "flow");
  EXPECT_EQ(kept.level, 2);
}

TEST_F(AppModels, StorePagesOpenTheAppWhenItIsInstalled) {
  FakePlatform platform;
  const MarovexApp& other = *MarovexApp::Find("inkwords");
  std::string own = "market://details?id=" + std::string(BuildSettings::PACKAGE_ID);
  // Nothing is installed yet, so the address itself is opened. The next two calls launch the app,
  // once for each form of address.
  ApplicationUtil::OpenURL(other.GetPlayStoreURL());
  platform.installedApp = other.playStoreBundleId;
  ApplicationUtil::OpenURL(other.GetPlayStoreURL());
  ApplicationUtil::OpenURL("https://store.example.com/store/apps/details?id=" + platform.installedApp);
  // Even if the platform could launch this app, its own page must open, or the review request
  // would lead nowhere.
  platform.installedApp = BuildSettings::PACKAGE_ID;
  ApplicationUtil::RequestStoreReview();
  EXPECT_THAT(platform.opened, ElementsAre(other.GetPlayStoreURL(), own));
  EXPECT_THAT(platform.launched, ElementsAre(other.playStoreBundleId, other.playStoreBundleId));
  // The 5 extra bytes are dropped, as the result is rounded down to whole MiB.
  platform.freeMemoryBytes = (300ll << 20) + 5;
  EXPECT_EQ(MemoryInfo::freeMemoryMB(), 300);
}

TEST_F(AppModels, QuittingPutsTheAppAside) {
  int minimized = 0;
  Platform::minimizeWindow = [&] { ++minimized; };
  ApplicationUtil::SafeQuit();
  // Without a function to call, quitting must do nothing; calling an empty std::function would
  // throw.
  Platform::minimizeWindow = nullptr;
  ApplicationUtil::SafeQuit();
  EXPECT_EQ(minimized, 1);
}

TEST_F(AppModels, LanguagesChooseHowNumbersAreWritten) {
  CultureInfoUtil::ApplyLanguage("de-AT");
  EXPECT_EQ(Culture::Current().Fixed(1.5, 1), "1,5");
  EXPECT_EQ(Statistic("a", 1.5f).value, "1,50");
  // Dutch isn't supported, so this must replace the German format with the English one and not
  // keep it.
  CultureInfoUtil::ApplyLanguage("nl");
  EXPECT_EQ(Culture::Current().tag, "en-US");
  // The culture is global and would otherwise change how numbers are written in later tests.
  Culture::SetCurrent(Culture::Invariant());
}

TEST_F(AppModels, AnAppIsAddedOnlyOnce) {
  const MarovexApp* known = MarovexApp::Find("inkwords");
  // The id and the App Store id must each be new: the first call repeats one, the second the
  // other.
  EXPECT_THROW(MarovexApp::AddApp({"inkwords", "77", "a", "a"}), std::invalid_argument);
  EXPECT_THROW(MarovexApp::AddApp({"added", known->appStoreId, "a", "a"}), std::invalid_argument);
  MarovexApp::AddApp({"added", "77", "a", "a"});
  EXPECT_EQ(MarovexApp::FindByAppStoreId("77")->id, "added");
  // Adding an app must not move the others, as callers keep pointers to them.
  EXPECT_EQ(MarovexApp::Find("inkwords"), known);
}
