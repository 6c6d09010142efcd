#pragma once

#include "services/SharedLogstashTracking.h"

// Also sends the events of the games to the app's metrics server.
class VellumoLogstashTracking : public SharedLogstashTracking {
 public:
  VellumoLogstashTracking();

  void Initialize() override;
};
