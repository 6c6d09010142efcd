/*
 * These tests check when MainView shows an ad, when a rating question replaces it, and which game
 * runs afterwards. The fixture swaps in ads that are ready at once and a made-up second session,
 * then moves the clock forward with the driver. The first three tests run MainView's ad coroutine
 * directly, and the last two play a game through to its victory screen. Time adds up within a
 * test, and each call of ShowsAd() takes three seconds of it.
 */
#include "foundation/RateApp.h"
#include "foundation/SessionInfo.h"
#include "services/ads/AdsManager.h"
#include "shell/menu/VellumoRemoteConfig.h"
#include "shell/playtest/MenuTest.h"
#include "shell/popups/PopupManager.h"

namespace {

// Always has an ad, which ends immediately.
struct EndlessAds : FullScreenAds {
  void Initialize() override {}
  bool IsReady(const std::string&) override { return true; }
  // Calls back with success before it returns, so an ad takes no time of its own in these tests.
  void Show(const std::string&, AdCallback callback) override {
    ++shownCount;
    callback(true, "");
  }
  bool showing() const override { return false; }
  bool blocksLoading() const override { return false; }
  void TrackNotReady(const std::string&) override {}

  int shownCount = 0;
};

struct SecondSession : SessionInfo {
  double activeSecondsSinceStartup() const override { return Clock::Get().RealTime(); }
  int sessionsCount() const override { return 2; }
};

// Replaces global state for one test and puts the session and the ad frequency back afterwards.
// MainView has to exist when the fixture is built, as `menu` is bound to its instance.
class AdPolicyTest : public MenuTest {
 protected:
  AdPolicyTest() {
    AdsManager::instance().Initialize(ads, nullptr, nullptr);
    SessionInfo::instance = &session;
    // With a count of 0, ShowAdCoroutine() would refuse every ad.
    RateApp::instance().askedCount = 1;
  }
  ~AdPolicyTest() override {
    SessionInfo::instance = sessionBefore;
    GameFrame::adFrequencyMultiplier = 1;
  }

  enum class Moment { BetweenGames, InGame };
  // Compares the number of ads before and after. The wait of 3 seconds is longer than the notice
  // of 1.5 seconds that comes before an ad in a game.
  bool ShowsAd(Moment moment) {
    int before = ads->shownCount;
    menu.Start(menu.ShowAdCoroutine(nullptr, moment == Moment::InGame));
    driver.Wait(3);
    return ads->shownCount > before;
  }
  void Play() {
    Start("2048", Difficulty::Medium);
    driver.Wait(2.5);
  }

  std::shared_ptr<EndlessAds> ads = std::make_shared<EndlessAds>();
  SecondSession session;
  // Member initializers run before the constructor's body, so this still gets the session that was
  // there before the test.
  const SessionInfo* sessionBefore = SessionInfo::instance;
  MainView& menu = *MainView::instance;
};

}  // namespace

TEST_F(AdPolicyTest, AdsBetweenGamesKeepTheirDistance) {
  EXPECT_FALSE(ShowsAd(Moment::BetweenGames));
  driver.Skip(30);
  RateApp::instance().askedCount = 0;
  EXPECT_FALSE(ShowsAd(Moment::BetweenGames));
  RateApp::instance().askedCount = 1;
  EXPECT_TRUE(ShowsAd(Moment::BetweenGames));
  // With the wait in ShowsAd(), about 63 seconds have passed since the ad, which is less than the
  // usual 90. The next skip brings it to about 96.
  driver.Skip(60);
  EXPECT_FALSE(ShowsAd(Moment::BetweenGames));
  driver.Skip(30);
  EXPECT_TRUE(ShowsAd(Moment::BetweenGames));
  // Halves the interval from 90 to 45 seconds.
  GameFrame::adFrequencyMultiplier = 2;
  driver.Skip(45);
  EXPECT_TRUE(ShowsAd(Moment::BetweenGames));
}

TEST_F(AdPolicyTest, GamesAreInterruptedRarelyAndNotAfterARewardedAd) {
  driver.Skip(500);
  EXPECT_FALSE(ShowsAd(Moment::InGame));
  driver.Skip(100);
  // At this point about 603 seconds have passed, enough for the first ad in a game after 600. Now
  // only the rewarded ad holds it back: after 40 seconds 50 of its 90 are left, and after about 93
  // none.
  menu.rewardedAdLastShow.emplace();
  driver.Skip(40);
  EXPECT_FALSE(ShowsAd(Moment::InGame));
  driver.Skip(50);
  EXPECT_TRUE(ShowsAd(Moment::InGame));
  EXPECT_EQ(Clock::Get().timeScale, 1);
}

TEST_F(AdPolicyTest, TheLongestIntervalsMeanNever) {
  driver.Skip(700);
  // These values don't fit into a 32-bit int, so the calculation must stay in floating point.
  for (float interval : {3e9f, 1e10f, std::numeric_limits<float>::max()}) {
    VellumoRemoteConfig::instance().adsInGameInterstitialsInitialDelay = interval;
    EXPECT_FALSE(ShowsAd(Moment::InGame)) << interval;
    errors.Expect("Something funny with the next ad time");
  }
  // A value below 1 selects the built-in 600 seconds, which have already passed.
  VellumoRemoteConfig::instance().adsInGameInterstitialsInitialDelay = 0;
  EXPECT_TRUE(ShowsAd(Moment::InGame));
}

TEST_F(AdPolicyTest, AfterAnAdTheGameIsLoadedAgain) {
  driver.Skip(30);
  Play();
  VellumoGameView::instance()->ShowVictoryScreenSinglePlayer(GameFinishedState::SINGLE_GAME_OVER);
  driver.Tap("Play again");
  // The menu is visible for a moment, and a hasty player chooses a game.
  for (int frame = 0; frame < 300 && !PopupManager::instance->hasOpenPopups(); ++frame) driver.Wait(0);
  Start("2048", Difficulty::Medium);
  driver.Wait(5);
  EXPECT_EQ(ads->shownCount, 1);
  // The first game and its repetition. The hasty choice must not add a third, which is why
  // PlayAgainCo() sets isStartingGame before it goes home.
  EXPECT_EQ(EmptyGame::startedCount, 2);
  EXPECT_FALSE(PopupManager::instance->hasOpenPopups());
}

TEST_F(AdPolicyTest, TheQuestionForARatingComesInPlaceOfAnAd) {
  driver.Skip(30);
  for (auto [answer, gamesAfterwards] : {std::pair("Home", 0), std::pair("Play again", 1)}) {
    // Set again in each round, as the first round's question changes what the singleton remembers.
    RateApp::instance().askedCount = 0;
    RateApp::instance().lastTriggerInSession = 2;
    RateApp::instance().triggersInSessionCount = 1;
    EmptyGame::startedCount = 0;
    Play();
    VellumoGameView::instance()->ShowVictoryScreenSinglePlayer(GameFinishedState::SINGLE_GAME_OVER);
    driver.Tap(answer);
    driver.Expect("Do you like Vellumo?");
    driver.Wait(1);
    // Still only the first game: the next one has to wait for the answer.
    EXPECT_EQ(EmptyGame::startedCount, 1);
    driver.Tap("Later");
    driver.Wait(4);
    EXPECT_EQ(EmptyGame::startedCount, 1 + gamesAfterwards);
    EXPECT_EQ(ads->shownCount, 0);
  }
}
