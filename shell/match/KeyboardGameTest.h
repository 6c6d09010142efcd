/*
 * Plays a keyboard game in a test world by creating its template, sending key presses through the
 * shared input and running frames. Open must come first, as it sets `game`, which Close relies on.
 * Tests can set up `frame` beforehand and count the calls it recorded afterwards.
 */
#pragma once

#include "BrenvikFramework/TestWorld.h"
#include "engine/base/Resources.h"
#include "engine/base/Text.h"
#include "engine/core/Templates.h"
#include "engine/input/Input.h"
#include "foundation/Container.h"
#include "foundation/TestStore.h"
#include "foundation/User.h"
#include "shell/match/FakeGameView.h"

// For tests that play a whole keyboard game, in a frame that answers as it is told.
template <class Game>
class KeyboardGameTest : public WorldTest {
 protected:
  static void SetUpTestSuite() { Container::instance().RegisterSingleton<User, VellumoUser>(); }
  static void TearDownTestSuite() { Container::instance().Clear(); }

  explicit KeyboardGameTest(std::string id) {
    AddObject("sounds").Add<AudioManager>();
    frame.id = std::move(id);
    frame.difficulty = Difficulty::Easy;
    World::Get().AddSystem(Input::Get());
  }
  ~KeyboardGameTest() override {
    World::Get().RemoveSystem(Input::Get());
    // Input outlives the test, so keys that are still held would carry over to the next one.
    Input::Get().Clear();
  }

  void Open() {
    game = Instantiate(*Templates::Find(frame.id)).template Get<Game>();
    Frame();
  }
  void Close() {
    game->Object().Destroy();
    Frame();
  }
  // On a real keyboard, and quickly.
  static void Type(std::string_view text) {
    for (char letter : ToLowerSafe(text)) {
      Input::Get().KeyDown(Key(letter));
      // Press and release get separate frames, so the game can notice both.
      Frame(0.01);
      Input::Get().KeyUp(Key(letter));
      Frame(0.01);
    }
  }
  // Meanwhile no list of words can be read.
  static void WithoutData(const std::function<void()>& play) {
    std::filesystem::path data = Resources::Folder();
    Resources::SetFolder(data / "missing");
    play();
    Resources::SetFolder(data);
  }
  // Compares whole strings, so a call that was recorded with other text doesn't count.
  int Calls(const std::string& call) const { return int(std::ranges::count(frame.calls, call)); }

  TestStore store;
  FakeGameView& frame = AddObject("frame").Add<FakeGameView>();
  Ref<Game> game;
};
