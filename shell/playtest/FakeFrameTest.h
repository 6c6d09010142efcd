#pragma once

#include "BrenvikFramework/TestWorld.h"
#include "engine/input/Input.h"
#include "foundation/TestStore.h"
#include "foundation/User.h"
#include "shell/match/GameCatalogue.h"
#include "shell/playtest/FakeGameView.h"
#include "shell/playtest/HeardErrors.h"
#include "shell/playtest/NewModels.h"

// For tests that play a game in a fake frame, whose answers are set by the test. Unlike in the whole app, there is no
// menu, and there are no end screens.
template <class Game>
class FakeFrameTest : public WorldTest {
 protected:
  FakeFrameTest(const GameInfo& info, Difficulty difficulty) {
    RegisterGames({info});
    Container::instance().RegisterSingleton<User, VellumoUser>();
    AddObject("sounds").Add<AudioManager>();
    frame.id = info.id;
    frame.difficulty = difficulty;
    World::Get().AddSystem(Input::Get());
  }
  ~FakeFrameTest() override {
    World::Get().RemoveSystem(Input::Get());
    Input::Get().Clear();
  }

  void Open() {
    game = Instantiate(*Templates::Find(frame.id)).template GetInChildren<Game>();
    Frame();
  }
  void Close() { game->Object().Root().DestroyNow(); }

  HeardErrors errors;
  TestStore store;
  NewModels models;
  FakeGameView& frame = AddObject("frame").Add<FakeGameView>();
  Ref<Game> game;
};
