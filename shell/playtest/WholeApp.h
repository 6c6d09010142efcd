#pragma once

#include "engine/app/App.h"
#include "foundation/User.h"
#include "shell/match/GameCatalogue.h"
#include "shell/startup/LoaderScene.h"

// For all that plays the whole app, be it a test or a benchmark.

// Starts the app with these games for a player who was welcomed before.
inline void StartApp(std::vector<GameInfo> games) {
  // The test before may have played in another year, and at midnight the best of the day is gone.
  if (Clock& clock = Clock::Get(); clock.IsDrivenByHand()) {
    clock.DriveByHand(std::chrono::floor<std::chrono::days>(std::chrono::system_clock::now()) + std::chrono::hours(12));
  }
  RegisterGames(std::move(games));
  VellumoUser player;
  player.startConsentGivenAt = Clock::Get().UtcNow();
  player.Save();
  World::Get().LoadScene("Loader", BuildLoaderScene);
}

// How often the screen changes in that time while nobody touches it.
inline int PicturesIn(App& app, int seconds) {
  constexpr int FRAMES_A_SECOND = 60;
  Window& window = app.GetWindow();
  int before = window.FramesShown();
  for (int frame = 0; frame < seconds * FRAMES_A_SECOND; ++frame) {
    app.Frame();
    window.ShowFrame();
  }
  return window.FramesShown() - before;
}
