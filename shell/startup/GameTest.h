#pragma once

#include <gmock/gmock.h>

#include "shell/gameview/VellumoGameView.h"
#include "shell/match/GameCatalogue.h"
#include "shell/startup/StartupTest.h"

// For tests that play a game in the whole app. No error may be logged.
class GameTest : public testing::Test {
 protected:
  void TearDown() override {
    // Slow work is reported as an error, too.
    auto isFault = testing::AllOf(testing::StartsWith("E"), testing::Not(testing::HasSubstr(" took ")));
    EXPECT_THAT(store.lines, testing::Not(testing::Contains(isFault)));
  }

  // From the menu, until the game has begun.
  void Open(std::string_view id, Difficulty difficulty) {
    VellumoGameView::instance()->difficulty = difficulty;
    MainView::instance->StartGame(*std::ranges::find(GameCatalogue(), id, &GameInfo::id));
    driver.Wait(3);
  }
  void Close() {
    driver.Tap("Close");
    driver.Expect("Cards");
    driver.Wait(1);
  }

  // A part of the running game.
  template <class T>
  static T& Find() {
    return *Camera::Main()->Object().Root().GetInChildren<T>();
  }

  // Where the driver finds a point of the world.
  static Vec2 Seen(Vec3 point) {
    Vec3 seen = Camera::Main()->WorldToViewport(point);
    return {seen.x * 750, (1 - seen.y) * 1334};
  }

  TestStore store;
  NewModels models;
  App app{{.headless = true, .size = {375, 667}, .seed = 1}};
  Driver driver{app};
};
