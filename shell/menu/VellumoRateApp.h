#pragma once

#include "foundation/RateApp.h"

// Asks for a rating at the second good moment of a session, and then not again for ten sessions.
class VellumoRateApp : public RateApp {
 public:
  VellumoRateApp() { Load(); }

  int maxRateCount() const override { return 10; }
  bool ShouldAskNow() override { return lastTriggerInSession >= askedCount * 10 + 2 && triggersInSessionCount == 2; }
};
