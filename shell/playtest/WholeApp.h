#pragma once

#include "engine/app/App.h"
#include "foundation/User.h"
#include "shell/match/GameCatalogue.h"
#include "shell/startup/LoaderScene.h"

// For tests and benchmarks that play the whole app.

// Starts the app with these games, for a player who has already seen the welcome.
inline void StartApp(std::vector<GameInfo> games) {
  // The previous test may have left the clock in another year. Noon is far from midnight, when the best of the day is
  // reset.
  if (Clock& clock = Clock::Get(); clock.IsDrivenByHand()) {
    clock.DriveByHand(std::chrono::floor<std::chrono::days>(std::chrono::system_clock::now()) + std::chrono::hours(12));
  }
  RegisterGames(std::move(games));
  VellumoUser player;
  player.startConsentGivenAt = Clock::Get().UtcNow();
  player.Save();
  World::Get().LoadScene("Loader", BuildLoaderScene);
}

// How often the screen changes in this time if nobody touches it.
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
