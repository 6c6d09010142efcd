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

// Tells the game that it may begin only when its first frame is over, as the app's own frame does.
class MatchView : public FakeGameView {
 public:
  void ShowCountdown(float, Action initialize) override { begin = std::move(initialize); }

  Action begin;
};

// A game as its scene builds it, in a frame that shows nothing, so that what its computer does is what players meet.
// There is one at a time.
template <class Controller>
class RunningGame {
 public:
  RunningGame(const GameInfo& info, Difficulty difficulty) {
    // Nothing goes on that another game has saved.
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
  // Time stands still but for these.
  void Frame(double seconds = 1 / 60.0) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }

  // A finger on the game, at a point of the world.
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
