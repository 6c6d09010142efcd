#pragma once

#include "foundation/RateApp.h"

// Asks for a rating at the second good moment of a session: for the first time in session 2 at the earliest, then in
// session 12 at the earliest, then 22, and so on.
class VellumoRateApp : public RateApp {
 public:
  VellumoRateApp() { Load(); }

  int maxRateCount() const override { return 10; }
  bool ShouldAskNow() override { return lastTriggerInSession >= askedCount * 10 + 2 && triggersInSessionCount == 2; }
};
