#pragma once

#include "BrenvikFramework/AudioManager.h"
#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/input/BTouchable.h"
#include "engine/base/Store.h"
#include "foundation/ThreadUtil.h"
#include "foundation/User.h"
#include "shell/match/GameInfo.h"
#include "shell/playtest/FakeGameView.h"
#include "shell/playtest/NewModels.h"

// Starts the game only after its first frame, as the app's own frame does.
class MatchView : public FakeGameView {
 public:
  void ShowCountdown(float, Action initialize) override { begin = std::move(initialize); }

  Action begin;
};

// A game with its real scene, but in a frame that shows nothing, so that the computer plays exactly as in the app.
// There can only be one at a time.
template <class Controller>
class RunningGame {
 public:
  RunningGame(const GameInfo& info, Difficulty difficulty) {
    // Deletes everything that a previous game has saved.
    Store::Get().DeleteAll();
    ThreadUtil::Initialize();
    BrenvikTween::Crea();
    Container::instance().RegisterSingleton<User, VellumoUser>();
    World::Get().AddObject("sounds").Add<AudioManager>();
    frame.id = info.id;
    frame.difficulty = difficulty;
    Templates::Register(info.id, info.build);
    game = Instantiate(*Templates::Find(info.id)).template GetInChildren<Controller>();
    Frame();
    frame.begin();
  }
  RunningGame(const RunningGame&) = delete;
  ~RunningGame() { World::Get().Clear(); }

  Controller* operator->() const { return game.Get(); }
  Controller& operator*() const { return *game; }
  // Time only passes through these calls.
  void Frame(double seconds = 1 / 60.0) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }

  // A finger that touches the game at a point in the world.
  Tocco TouchAt(Vec3 point) const {
    Tocco touch(*game->Object().Root().template GetInChildren<BTouchable>(), 0, Tocco::TouchType::Virtuale);
    touch.positionWorld = point;
    touch.isOnGameObject = true;
    return touch;
  }

  NewModels models;
  MatchView& frame = World::Get().AddObject("frame").Add<MatchView>();

 private:
  Ref<Controller> game;
};
