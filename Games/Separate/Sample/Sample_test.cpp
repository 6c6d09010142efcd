/*
 * Plays two rounds without reopening the game: the first win leads on to a new round, which again
 * needs three taps, and the second leads home to the menu.
 */
#include "Games/Separate/Sample/Game.h"
#include "shell/playtest/GameTest.h"

TEST_F(GameTest, TheSmallestGameIsWonAndPlayedAgain) {
  StartToMenu({Sample::Describe()});
  Open("Sample", Difficulty::Easy);
  EXPECT_TRUE(Find<LevelController>().canTap());
  for (const char* next : {"Next one", "Home"}) {
    for (int tap = 0; tap < 3; ++tap) driver.Tap("Tap me");
    driver.Expect("Well done!");
    driver.Wait(1);
    driver.Tap(next);
    driver.Wait(3);
  }
  EXPECT_TRUE(driver.Sees("Cards"));
}
