#pragma once

#include "engine/base/Culture.h"
#include "foundation/Container.h"
#include "services/SharedTracking.h"

// For tests: the app's models and listeners, new for each test and gone after it.
struct NewModels {
  NewModels() { Container::instance().Clear(); }
  ~NewModels() {
    SharedTracking::Clear();
    // The app writes numbers as its player's country does.
    Culture::SetCurrent(Culture::Invariant());
    Container::instance().Clear();
  }
};
