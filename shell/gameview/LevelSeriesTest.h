/*
 * Starts the whole app without a window up to the menu, so that a test can open a game by its id,
 * play it with the driver and close it again. Open also fetches the game's controller, and the
 * events reported by Tracking gather in `events` for the test to check.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/draw/Camera.h"
#include "shell/gameview/GameCatalogue.h"
#include "shell/gameview/Tracking.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/startup/StartupTest.h"

// For tests: the whole app around a game that leads from level to level.
template <class Controller>
class LevelSeriesTest : public testing::Test {
 protected:
  LevelSeriesTest(void (*registerScene)(), std::string id) : id(std::move(id)) {
    registerScene();
    StartToMenu(driver);
  }
  // The listener holds `this`, so it must not outlive the test.
  ~LevelSeriesTest() override { Tracking::OnLevelEvent.Remove(listener); }

  void Open(Difficulty difficulty) {
    VellumoGameView::instance()->difficulty = difficulty;
    MainView::instance->StartGame(*std::ranges::find(GameCatalogue(), id, &GameInfo::id));
    driver.Expect("Level ");
    driver.Wait(1);
    game = World::Get().FindFirst<Controller>();
  }
  void Close() {
    driver.Tap("Close");
    driver.Expect("Cards");
    driver.Wait(1);
  }

  // As the driver counts.
  static Vec2 WhereIs(const Component& thing) {
    Vec3 pixel = Camera::Main()->WorldToPixel(thing.Object().Position());
    // The driver counts from the top and in doubled units: pixel (100, 600) becomes {200, 134}.
    return {pixel.x * 2, (667 - pixel.y) * 2};
  }
  // Finger 1 stays down at the last place.
  void PressAlong(const std::vector<Vec2>& places) {
    // Needs at least one place.
    driver.Press(1, places[0]);
    for (std::size_t i = 1; i < places.size(); ++i) driver.Move(1, places[i], 0.04);
  }

  std::string id;
  TestStore store;
  NewModels models;
  App app{{.headless = true, .size = {375, 667}, .seed = 1}};
  Driver driver{app};
  Ref<Controller> game;

  std::vector<LevelEventType> events;
  int listener = Tracking::OnLevelEvent.Add([this](LevelEventType type, auto&&...) { events.push_back(type); });
};
