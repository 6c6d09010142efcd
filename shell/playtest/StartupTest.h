#pragma once

#include "engine/app/Driver.h"
#include "foundation/Container.h"
#include "foundation/TestStore.h"
#include "foundation/User.h"
#include "services/SharedTracking.h"
#include "shell/startup/LoaderScene.h"

// For tests: the app's models and listeners, new for each test and gone after it.
struct NewModels {
  NewModels() { Container::instance().Clear(); }
  ~NewModels() {
    SharedTracking::Clear();
    Container::instance().Clear();
  }
};

// Starts the app for a player who was welcomed before, and waits for the menu.
inline void StartToMenu(Driver& driver) {
  VellumoUser player;
  player.startConsentGivenAt = Clock::Get().UtcNow();
  player.Save();
  World::Get().LoadScene("Loader", BuildLoaderScene);
  driver.Expect("Cards");
  driver.Wait(1);
}
