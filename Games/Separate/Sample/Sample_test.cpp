#include "Games/Separate/Sample/Sample.h"

#include "shell/playtest/GameTest.h"

TEST_F(GameTest, TheSmallestGameIsWonAndPlayedAgain) {
  GameInfo sample = Sample::RegisterScene();
  StartToMenu(driver);
  Start(sample, Difficulty::Easy);
  for (int round = 0; round < 2; ++round) {
    driver.Wait(2);
    for (int tap = 0; tap < 3; ++tap) driver.Tap("Tap me");
    driver.Expect("Well done!");
    driver.Wait(1);
    driver.Tap(round == 0 ? "Play again" : "Home");
  }
  driver.Expect("Cards");
}
