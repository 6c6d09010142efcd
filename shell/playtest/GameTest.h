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
  // From the menu. The game begins a moment later.
  static void Start(const GameInfo& game, Difficulty difficulty) { MainView::instance->StartGame(game, difficulty); }
  static void Start(std::string_view id, Difficulty difficulty) { Start(*FindGame(id), difficulty); }
  // Until the game has begun.
  void Open(std::string_view id, Difficulty difficulty) {
    Start(id, difficulty);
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
    const auto* game = World::Get().FindFirst<LevelController>();
    T* part = game ? game->Object().Root().GetInChildren<T>() : nullptr;
    if (!part) throw std::logic_error(std::string("There is no running game with a ").append(TypeName(typeid(T))));
    return *part;
  }

  // Whether this clip sounds at the moment.
  static bool Hears(std::string_view clip) {
    auto plays = [&](const AudioSource* source) { return source->IsPlaying() && source->clip == FindClip(clip); };
    return std::ranges::any_of(World::Get().FindAll<AudioSource>(), plays);
  }

  // Where the driver finds a point of the world.
  static Vec2 Seen(Vec3 point) {
    Vec3 seen = Camera::Main()->WorldToViewport(point);
    return {seen.x * 750, (1 - seen.y) * 1334};
  }
  // Whether the ribbon of a new best, which hangs from the bar, leaves the element free.
  static bool IsBelowNewBest(const SceneObject& element) {
    Vec2 ribbon = Seen(VellumoGameView::instance()->gameScore->highScoreArea->Position());
    return Seen(PlaceOf(element).WorldCorners()[1]).y >= ribbon.y + NEW_BEST_SIZE.y / 2 - 1;
  }

  // Hears the app to its end.
  HeardErrors errors;
  TestStore store;
  NewModels models;
  App app;
  Driver driver{app};
};
