#pragma once

#include <gtest/gtest.h>

#include "engine/app/Driver.h"
#include "foundation/Container.h"
#include "foundation/RateApp.h"
#include "foundation/TestStore.h"
#include "services/ads/AdMobInterstitial.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/startup/LoaderScene.h"

// A game in which nothing happens.
struct EmptyGame : LevelControllerExt {
  static inline int startedCount = 0;

  void OnCreate() override {
    LevelControllerExt::OnCreate();
    ++startedCount;
  }
};

// The app's models, new for each test and gone after it.
struct NewModels {
  NewModels() { Container::instance().Clear(); }
  ~NewModels() { Container::instance().Clear(); }
};

// For tests: the app has just started and shows its menu, and 2048 is an empty game.
class MenuTest : public testing::Test {
 protected:
  MenuTest() {
    EmptyGame::startedCount = 0;
    Templates::Register("2048", [](SceneObject& game) { game.Add<EmptyGame>(); });
    World::Get().LoadScene("Loader", BuildLoaderScene);
    driver.Expect("Cards");
    driver.Wait(1);
  }

  TestStore store;
  NewModels models;
  App app{{.headless = true, .size = {375, 667}}};
  Driver driver{app};
};
