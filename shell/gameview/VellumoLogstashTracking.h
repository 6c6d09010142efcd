#pragma once

#include "services/SharedLogstashTracking.h"

// Sends the events of the services and of the games to the app's metrics server.
class VellumoLogstashTracking : public SharedLogstashTracking {
 public:
  VellumoLogstashTracking();

  void Initialize() override;
};
