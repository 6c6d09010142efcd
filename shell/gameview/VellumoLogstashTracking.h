#pragma once

#include "services/SharedLogstashTracking.h"

// Sends the course of the games to the app's metrics server, too.
class VellumoLogstashTracking : public SharedLogstashTracking {
 public:
  VellumoLogstashTracking();

  void Initialize() override;
};
