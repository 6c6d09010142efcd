/*
 * Plays through the popups of the menu with taps, drags and keys, and checks what the player sees
 * and how often a game starts. The fixture gives 2048 a tutorial of three short pages, which the
 * tutorial popup and the app's own advert both show. The waits are part of the cases: some let a
 * popup arrive or a game load, others place a press before or after the moment from which it
 * counts.
 */
#include "engine/base/Platform.h"
#include "foundation/BuildSettings.h"
#include "foundation/RateApp.h"
#include "foundation/Statistics.h"
#include "services/ads/AdMobInterstitial.h"
#include "shell/playtest/MenuTest.h"
#include "shell/popups/HouseAdPopupView.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/RateAppPopupView.h"
#include "shell/popups/StatisticsPopupView.h"
#include "shell/popups/ToastPopupView.h"
#include "shell/popups/TutorialPopupView.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace {

class MenuPopupsTest : public MenuTest {
 protected:
  MenuPopupsTest() {
    // Registered in the constructor, so it is in place before a test begins; a test can register
    // another tutorial under the same name.
    Templates::Register("Tutorial/2048", [](SceneObject& tutorial) {
      for (const char* text : {"First", "Second", "Third"}) AddTutorialPage(tutorial, InEveryLanguage(text), 2);
    });
  }

  void OpenGame() {
    driver.Tap("2048");
    driver.Wait(0.5);
  }
};

}  // namespace

TEST_F(MenuPopupsTest, TheFirstTutorialIsReadToItsEndBeforeTheGameStarts) {
  OpenGame();
  driver.Tap("Play");
  driver.Expect("First");
  driver.Wait(0.5);
  driver.Tap("OK");
  driver.Wait(0.5);
  // "OK" has not closed the tutorial, as its last page has not been seen yet.
  EXPECT_TRUE(driver.Sees("First"));
  // A drag to the left turns to the next page, just as "Next" does.
  driver.Drag({500, 700}, {200, 700}, 0.15);
  driver.Expect("Second");
  driver.Tap("Next");
  driver.Expect("Third");
  driver.Tap("Previous");
  driver.Expect("Second");
  EXPECT_EQ(EmptyGame::startedCount, 0);
  // The last page was shown, so "OK" now works on every page.
  driver.Tap("OK");
  // Leaves time for the tutorial to close and the game to load.
  driver.Wait(3);
  EXPECT_EQ(EmptyGame::startedCount, 1);
  EXPECT_FALSE(PopupManager::instance->hasOpenPopups());
}

// "OK" appears where "Play" was tapped a moment ago. Only a hurried second tap may be ignored there.
TEST_F(MenuPopupsTest, ATutorialOfOnePageIsLeftByWhoReadsIt) {
  Templates::Register("Tutorial/2048",
                      [](SceneObject& tutorial) { AddTutorialPage(tutorial, InEveryLanguage("Only"), 2); });
  OpenGame();
  driver.Tap("Play");
  driver.Expect("Only");
  // No wait comes before this tap, unlike in the tests with several pages: the only page is also
  // the last.
  driver.Tap("OK");
  driver.Wait(3);
  EXPECT_EQ(EmptyGame::startedCount, 1);
}

TEST_F(MenuPopupsTest, ClosingTheFirstTutorialStartsTheGameOnce) {
  OpenGame();
  driver.Tap("Play");
  driver.Expect("First");
  driver.Wait(0.5);
  auto& tutorial = *PopupManager::instance->GetPopupView<TutorialPopupView>();
  tutorial.ClosePressed();
  // The second press arrives while the popup is still closing, and must not start another game.
  tutorial.ClosePressed();
  driver.Wait(3);
  EXPECT_EQ(EmptyGame::startedCount, 1);
}

TEST_F(MenuPopupsTest, WhoHasAskedForHelpIsNotToldAgain) {
  OpenGame();
  driver.Tap("Help");
  driver.Expect("First");
  driver.Wait(0.5);
  driver.Tap("Close");
  driver.Wait(1);
  // Closing the help only leads back; it starts nothing.
  EXPECT_EQ(EmptyGame::startedCount, 0);
  // No "OK" is needed this time, because the help has already shown the tutorial.
  driver.Tap("Play");
  driver.Wait(3);
  EXPECT_EQ(EmptyGame::startedCount, 1);
}

TEST_F(MenuPopupsTest, TheArrowsMoveTheRingOfATutorialAndTurnNoPage) {
  OpenGame();
  driver.Tap("Help");
  driver.Expect("First");
  driver.Wait(1);
  // The first press only brings up the ring, so a second is needed to move it.
  for (int press = 0; press < 2; ++press) {
    driver.PressKey(Key::Left);
    driver.Wait(0.3);
  }
  EXPECT_TRUE(driver.Sees("First"));
}

TEST_F(MenuPopupsTest, StarsDecideWhetherThePlayerIsAskedAgain) {
  FakePlatform platform;
  struct Case {
    std::vector<int> taps;
    bool rated, disliked;
  };
  // The first star counts and later ones change nothing: 3 and then 5 remains a dislike, 5 and
  // then 1 remains a rating. Four stars set neither flag, and neither does leaving without a star.
  for (const Case& c : {Case{{1}, false, true}, Case{{3, 5}, false, true}, Case{{4}, false, false},
                        Case{{5, 1}, true, false}, Case{{}, false, false}}) {
    RateApp& answers = RateApp::instance();
    answers.rated = answers.disliked = false;
    // Set by hand, so that the check below proves that the open popup has cleared it.
    AdMobInterstitial::loadingBlocked = true;
    auto& popup = PopupManager::instance->OpenPopup<RateAppPopupView>();
    driver.Wait(1);
    EXPECT_FALSE(AdMobInterstitial::loadingBlocked);
    for (int star : c.taps) popup.StarPressed(star);
    driver.Tap("Later");
    driver.Wait(0.3);
    // The answer is shown before the popup disappears.
    EXPECT_EQ(popup.isOpen(), !c.taps.empty());
    driver.Wait(1.5);
    EXPECT_FALSE(popup.isOpen());
    EXPECT_EQ(answers.rated, c.rated);
    EXPECT_EQ(answers.disliked, c.disliked);
  }
  // The platform is shared by all five cases, so this is their total: one page in a build with a
  // store, otherwise none.
  EXPECT_EQ(platform.opened.size(), BuildSettings::HAS_STORE ? 1u : 0u);
}

TEST_F(MenuPopupsTest, TheOwnAdvertIsSeenToItsEnd) {
  int rewards = 0;
  HouseAdPopupView::Open(15, [&] { ++rewards; });
  driver.Expect("First");
  driver.Wait(5);
  EXPECT_TRUE(driver.Sees("Third"));
  // Too early, with about ten seconds left, so it must have no effect.
  driver.PressKey(Key::Escape);
  driver.Wait(9);
  // After 5 and 9 of the 15 seconds, the last one is being counted.
  EXPECT_TRUE(driver.Sees("1"));
  EXPECT_EQ(rewards, 0);
  driver.Wait(2);
  driver.PressKey(Key::Escape);
  // A repeated key must not earn a second reward.
  driver.PressKey(Key::Escape);
  driver.Wait(1);
  EXPECT_EQ(rewards, 1);
  EXPECT_FALSE(PopupManager::instance->IsPopupOpen<HouseAdPopupView>());
}

TEST_F(MenuPopupsTest, AnAdvertThatSomethingHidesIsSeenAllTheSame) {
  auto& advert = *PopupManager::instance->GetPopupView<HouseAdPopupView>();
  // With the manager switched off, the popup cannot become visible, although its own object is
  // active.
  PopupManager::instance->Object().SetActive(false);
  // Called without the static Open, so no countdown was set and no callbacks are involved.
  advert.Open();
  EXPECT_TRUE(advert.Object().IsActive());
  errors.Expect("MenuHouseAd.Open not activeInHierarchy");
  // The second attempt fails too, as the manager is still off.
  errors.Expect("MenuHouseAd.Open STILL not activeInHierarchy");
}

TEST_F(MenuPopupsTest, AToastSaysItsSentenceAndGoes) {
  ToastPopupView::ShowToast("First sentence");
  driver.Expect("First sentence");
  driver.Wait(1);
  ToastPopupView::ShowToast("Second sentence");
  driver.Expect("Second sentence");
  // A new toast replaces the one that is still showing instead of waiting for it.
  EXPECT_FALSE(driver.Sees("First sentence"));
  driver.Wait(5);
  EXPECT_FALSE(driver.Sees("Second sentence"));

  OpenGame();
  ToastPopupView::ShowToast("Third sentence");
  driver.Expect("Third sentence");
  // The toast must not catch touches that are meant for the popup beneath it.
  driver.Tap("Help");
  driver.Expect("First");
}

TEST_F(MenuPopupsTest, StatisticsAreThoseOfTheChosenDifficulty) {
  // Both difficulties have values, so a mix-up would show 777 instead of simply nothing.
  Statistics::SetStatistics("2048", Difficulty::Easy, {Statistic("Games played", 777)});
  Statistics::SetStatistics("2048", Difficulty::Hard, {Statistic("Games played", 555)});
  StatisticsPopupView::Open(*FindGame("2048"), Difficulty::Hard, nullptr);
  driver.Expect("555");
  EXPECT_FALSE(driver.Sees("777"));
}

TEST_F(MenuPopupsTest, EscapeClosesOnePopupAfterTheOther) {
  OpenGame();
  driver.Tap("Help");
  driver.Expect("First");
  driver.Wait(0.5);
  driver.PressKey(Key::Escape);
  driver.Wait(1);
  // Only the tutorial has gone; the popup from which it was opened is still there.
  EXPECT_EQ(PopupManager::instance->openPopupNames(), std::vector<std::string>{"GameDifficultyPopupView"});
  driver.PressKey(Key::Escape);
  driver.Wait(1);
  // The list of games is what remains after the second press.
  EXPECT_EQ(PopupManager::instance->openPopupNames(), std::vector<std::string>{"GamesListPopupView"});
}
