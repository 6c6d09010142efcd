#pragma once

#include "engine/base/Culture.h"
#include "foundation/Container.h"
#include "services/SharedTracking.h"

// For tests: gives each test new models and listeners of the app, and removes them afterwards.
struct NewModels {
  NewModels() { Container::instance().Clear(); }
  ~NewModels() {
    SharedTracking::Clear();
    // The app has changed the format of numbers to that of the player's country.
    Culture::SetCurrent(Culture::Invariant());
    Container::instance().Clear();
  }
};
