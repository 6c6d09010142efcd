#pragma once

#include "shell/match/Tracking.h"
#include "shell/playtest/GameTest.h"

// For tests of games with an endless series of levels.
template <class Controller>
class LevelSeriesTest : public GameTest {
 protected:
  explicit LevelSeriesTest(const GameInfo& game) : id(game.id) { StartToMenu({game}); }
  ~LevelSeriesTest() override { Tracking::OnLevelEvent.Remove(listener); }

  // Waits until the level has appeared. If it was saved as solved, the next one hasn't followed yet.
  void Open(Difficulty difficulty) {
    Start(id, difficulty);
    driver.Expect("Level ");
    driver.Wait(1);
    game = World::Get().FindFirst<Controller>();
  }

  static Vec2 WhereIs(const Component& thing) { return Seen(thing.Object().Position()); }
  // Finger 1 stays down at the last position.
  void PressAlong(const std::vector<Vec2>& places) {
    driver.Press(1, places[0]);
    for (std::size_t i = 1; i < places.size(); ++i) driver.Move(1, places[i], 0.04);
  }

  std::string id;
  Ref<Controller> game;

  std::vector<LevelEventType> events;
  int listener = Tracking::OnLevelEvent.Add([this](LevelEventType type, auto&&...) { events.push_back(type); });
};
