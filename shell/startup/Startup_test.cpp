/*
 * Starts the whole app headless from the loader scene and plays the first seconds as a player
 * would, by taps and keys. A TestStore made before an AppStart outlives it, so a second AppStart
 * on the same store acts as a later launch. What a test replaces, such as the platform or the
 * analytics, also has to be in place before the app starts.
 */
#include "engine/app/Driver.h"
#include "engine/base/Culture.h"
#include "engine/base/Platform.h"
#include "engine/draw/Screen.h"
#include "foundation/TestStore.h"
#include "foundation/User.h"
#include "services/AnalyticsService.h"
#include "services/RemoteConfigBase.h"
#include "shell/menu/MainView.h"
#include "shell/playtest/HeardErrors.h"
#include "shell/playtest/NewModels.h"
#include "shell/startup/LoaderScene.h"

namespace {

// A start of the app with the data stored by earlier starts.
class AppStart {
 public:
  explicit AppStart(Vec2Int size = {375, 667}) : app({.headless = true, .size = size}) {
    World::Get().LoadScene("Loader", BuildLoaderScene);
  }

  // Members are made in this order and destroyed in reverse: the driver goes before the app it
  // refers to, and the app before the errors and models.
  HeardErrors errors;
  NewModels models;
  App app;
  Driver driver{app};
};

// A service that never answers.
class SilentAnalytics : public AnalyticsService {
 public:
  // The replacement is global, so the destructor puts the usual service back for the tests that
  // follow.
  SilentAnalytics() { Use(*this); }
  ~SilentAnalytics() override { Use(Web()); }

  // The callbacks are dropped, so whoever waits for one gets on only by a time limit of its own.
  void Check(std::function<void(std::string)>) override {}
  void Repair(std::function<void(bool)>) override {}
  void GetInstallationId(std::function<void(std::optional<std::string>)>) override {}
  void EnableCollection() override {}
  void SetUserProperty(const std::string&, const std::string&) override {}
  void LogEvent(const std::string&, const TrackingExtraInfo&) override {}
  void LogLine(const std::string&) override {}
  void ReportError(const std::string&) override {}
};

}  // namespace

TEST(StartupTest, NewPlayersAreAskedOnce) {
  for (bool accepts : {false, true}) {
    // A new store for each answer makes the player new again.
    TestStore store;
    {
      AppStart first;
      first.driver.Expect("Welcome");
      // Escape must not pass for an answer.
      first.driver.PressKey(Key::Escape);
      first.driver.Wait(1);
      EXPECT_FALSE(User::instance().startConsentGiven());
      first.driver.Tap(accepts ? "Accept" : "No, thanks");
      first.driver.Expect("Cards");
      first.driver.Wait(2);
      EXPECT_FALSE(first.driver.Sees("Welcome"));
    }
    // The first app has ended with its block, and only the store connects the two starts. No tap
    // follows, so the menu appears only if the consent was kept.
    AppStart second;
    second.driver.Wait(1);
    EXPECT_TRUE(second.driver.Sees("Cards"));
    EXPECT_EQ(User::instance().targetedAds, accepts);
    EXPECT_FALSE(User::instance().firstAppVersion().empty());
  }
}

// A player who starts the app may still be typing into another window.
TEST(StartupTest, NoStrayKeyGivesConsent) {
  TestStore store;
  AppStart start;
  Driver& driver = start.driver;
  driver.Expect("Welcome");
  driver.Wait(1);
  auto press = [&](std::initializer_list<Key> keys, double pause) {
    for (Key key : keys) {
      driver.PressKey(key);
      driver.Wait(pause);
    }
  };
  press({Key::Enter, Key::Enter, Key::Space, Key::Up, Key::Enter, Key::Enter}, 0.5);
  // Somebody may be completing a file name with Tab.
  press({Key::Tab, Key::Tab, Key::Tab, Key::Enter}, 0.15);
  // Somebody may pause before finishing the line.
  for (int tabs = 1; tabs <= 4; ++tabs) {
    // Types the start of a command, then one to four Tabs, so that the late Enter is tried after
    // each number of steps.
    press({Key('c'), Key('d'), Key::Space}, 0.15);
    for (int i = 0; i < tabs; ++i) press({Key::Tab}, 0.15);
    driver.Wait(2);
    press({Key::Enter}, 0.5);
  }
  EXPECT_FALSE(User::instance().startConsentGiven());

  // After a quiet time the keys are meant for the popup again, and arrows with Enter can accept.
  driver.Wait(5);
  // The keys may have opened the terms, which Escape closes.
  press({Key::Escape, Key::Down, Key::Right, Key::Enter}, 0.5);
  driver.Expect("Cards");
  EXPECT_TRUE(User::instance().targetedAds);
}

TEST(StartupTest, TheFirstPictureNeedsNoRendererAndLooksTheSame) {
  for (Vec2Int size : {Vec2Int{375, 667}, {750, 1334}, {400, 900}, {900, 700}}) {
    TestStore store;
    AppStart start(size);
    // A single frame is enough, as LoadCo lets one pass before it opens the welcome.
    start.app.Frame();
    Bitmap early = start.app.GetWindow().PictureInAdvance();
    // Loading the renderer would take longer than everything else.
    EXPECT_FALSE(start.app.GetWindow().HasRenderer());
    // Has to come after the check above, which expects that no renderer has been loaded yet.
    Bitmap frame = start.app.GetWindow().Capture();
    ASSERT_EQ(early.width, size.x);
    // The early picture is as wide as the window, while the frame begins at the app's area, so
    // columns are shifted by its left edge.
    int left = int(Screen::Get().AreaInWindow().x), different = 0;
    for (int y = 0; y < frame.height; ++y) {
      for (int x = 0; x < frame.width; ++x) {
        std::uint32_t a = early.At(left + x, y), b = frame.At(x, y);
        // Compares the three colour channels separately, so one pixel can count up to three times.
        // A frame of 375 by 667 has 250125 pixels and must stay below 250 differences.
        for (int shift : {0, 8, 16}) different += std::abs(int(a >> shift & 255) - int(b >> shift & 255)) > 40;
      }
    }
    // Edges may be a little sharper or softer.
    EXPECT_LT(different, frame.width * frame.height / 1000) << size.x;
  }
}

TEST(StartupTest, NumbersAreWrittenAsThePlayerWritesThem) {
  for (auto [locale, number] :
       {std::pair("pt-BR", "1,5"), std::pair("de-AT", "1,5"), std::pair("nl-NL", "1,5"), std::pair("tr-TR", "1.5")}) {
    // The language is applied in the app's first frame, so the platform has to be replaced before
    // that.
    FakePlatform platform;
    platform.locale = locale;
    TestStore store;
    AppStart start;
    start.driver.Wait(0.1);
    EXPECT_EQ(Culture::Current().General(1.5), number) << locale;
  }
  // The culture is global and outlives the app. Later tests should not inherit the last locale.
  Culture::SetCurrent(Culture::Invariant());
}

TEST(StartupTest, TermsAndPrivacyCanBeReadBeforeTheyAreAccepted) {
  TestStore store;
  AppStart start;
  start.driver.Expect("Welcome");
  start.driver.Wait(1);
  // Both links lie within one text, so they are tapped by position: first the terms, then the
  // privacy policy further right on the same line.
  start.driver.Tap({238, 895});
  start.driver.Expect("What you may do");
  start.driver.Tap("Close");
  start.driver.Wait(1);
  start.driver.Tap({500, 895});
  start.driver.Expect("Kept on your device");
}

TEST(StartupTest, AServiceThatNeverAnswersHoldsNobodyBackForLong) {
  TestStore store;
  SilentAnalytics analytics;
  AppStart start;
  start.driver.Tap("Accept");
  // 8 seconds are within the 10 that the loader grants the configuration, and 8 + 5 = 13 are
  // beyond them. The main view is missing until then because scenes are loaded after the services.
  start.driver.Wait(8);
  EXPECT_FALSE(MainView::instance);
  start.driver.Wait(5);
  EXPECT_TRUE(start.driver.Sees("Cards"));
}

TEST(StartupTest, TheKeysReachTheConsentFormAndNothingBehindIt) {
  TestStore store;
  {
    AppStart first;
    first.driver.Tap("Accept");
    first.driver.Expect("Cards");
    // Saved for the next start, which then shows the consent form. The welcome is already answered
    // there.
    RemoteConfigBase::instance().showUMP = true;
    RemoteConfigBase::instance().Save();
  }
  AppStart start;
  Driver& driver = start.driver;
  driver.Expect("Your privacy");
  // At startup the form needs an answer, so Escape must leave it open.
  driver.PressKey(Key::Escape);
  driver.Wait(1);
  EXPECT_TRUE(driver.Sees("Your privacy"));
  driver.PressKey(Key::Tab);
  driver.PressKey(Key::Enter);
  driver.Expect("Cards");
  EXPECT_FALSE(User::instance().targetedAds) << "the ring begins at the answer that allows nothing";
  driver.Wait(1);

  driver.Tap("Settings");
  driver.Wait(1);
  driver.Tap("OpenPrivacyOptions");
  driver.Expect("Your privacy");
  // Opened from the settings, the same form may be left without an answer, and the popup behind it
  // must not close along with it.
  driver.PressKey(Key::Escape);
  driver.Wait(1);
  EXPECT_FALSE(driver.Sees("Your privacy"));
  EXPECT_TRUE(driver.Sees("Privacy options"));
}
