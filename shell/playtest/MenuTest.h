#pragma once

#include "shell/playtest/GameTest.h"

// A game in which nothing happens.
struct EmptyGame : LevelControllerExt {
  static inline int startedCount = 0;

  void OnCreate() override {
    LevelControllerExt::OnCreate();
    ++startedCount;
  }
};

// For tests of the menu right after the start of the app. 2048 is an empty game.
class MenuTest : public GameTest {
 protected:
  MenuTest() {
    EmptyGame::startedCount = 0;
    StartToMenu({{.id = "2048",
                  .picture = "2048",
                  .section = GameSection::Puzzles,
                  .title = InEveryLanguage("2048"),
                  .hasSinglePlayerScoreWithHighScore = true,
                  .build = [](SceneObject& game) { game.Add<EmptyGame>(); }}});
  }
};
