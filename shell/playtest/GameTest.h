#pragma once

#include "engine/app/Driver.h"
#include "engine/sound/AudioSource.h"
#include "foundation/TestStore.h"
#include "shell/gameview/GameFrameScene.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/menu/MainView.h"
#include "shell/playtest/HeardErrors.h"
#include "shell/playtest/NewModels.h"
#include "shell/playtest/WholeApp.h"

// For tests that play a game in the whole app.
class GameTest : public testing::Test {
 protected:
  explicit GameTest(std::uint64_t seed = 1) : app({.headless = true, .size = {375, 667}, .seed = seed}) {}

  // Starts the app with these games and waits for the menu.
  void StartToMenu(std::vector<GameInfo> games) {
    StartApp(std::move(games));
    driver.Expect("Cards");
    driver.Wait(1);
  }
  // Starts a game from the menu, which takes a moment.
  static void Start(const GameInfo& game, Difficulty difficulty) { MainView::instance->StartGame(game, difficulty); }
  static void Start(std::string_view id, Difficulty difficulty) { Start(*FindGame(id), difficulty); }
  // Starts the game and waits until it can be played.
  void Open(std::string_view id, Difficulty difficulty) {
    Start(id, difficulty);
    driver.Wait(3);
  }
  void Close() {
    driver.Tap("Close");
    driver.Expect("Cards");
    driver.Wait(1);
  }

  // Finds a component of the current game.
  template <class T>
  static T& Find() {
    const auto* game = World::Get().FindFirst<LevelController>();
    T* part = game ? game->Object().Root().GetInChildren<T>() : nullptr;
    if (!part) throw std::logic_error(std::string("There is no running game with a ").append(TypeName(typeid(T))));
    return *part;
  }

  // Whether this clip is being played.
  static bool Hears(std::string_view clip) {
    auto plays = [&](const AudioSource* source) { return source->IsPlaying() && source->clip == FindClip(clip); };
    return std::ranges::any_of(World::Get().FindAll<AudioSource>(), plays);
  }

  // Converts a point in the world to the driver's coordinates.
  static Vec2 Seen(Vec3 point) {
    Vec3 seen = Camera::Main()->WorldToViewport(point);
    return {seen.x * 750, (1 - seen.y) * 1334};
  }
  // Whether the element is not covered by the ribbon for a new best, which hangs from the bar.
  static bool IsBelowNewBest(const SceneObject& element) {
    Vec2 ribbon = Seen(VellumoGameView::instance()->gameScore->highScoreArea->Position());
    return Seen(PlaceOf(element).WorldCorners()[1]).y >= ribbon.y + NEW_BEST_SIZE.y / 2 - 1;
  }

  // Declared first, so that it also hears errors while the app ends.
  HeardErrors errors;
  TestStore store;
  NewModels models;
  App app;
  Driver driver{app};
};
