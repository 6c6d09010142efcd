#pragma once

#include "foundation/Container.h"
#include "services/SharedTracking.h"

// For tests: the app's models and listeners, new for each test and gone after it.
struct NewModels {
  NewModels() { Container::instance().Clear(); }
  ~NewModels() {
    SharedTracking::Clear();
    Container::instance().Clear();
  }
};
