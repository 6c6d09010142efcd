#pragma once

#include "services/RemoteConfigBase.h"

// What the makers can change from afar in this app.
class VellumoRemoteConfig : public RemoteConfigBase {
 public:
  VellumoRemoteConfig() : RemoteConfigBase("VellumoRemoteConfig") { Load(); }
  static VellumoRemoteConfig& instance() { return dynamic_cast<VellumoRemoteConfig&>(RemoteConfigBase::instance()); }

  // Between ads that interrupt a game, in seconds, and before the first one of a run; 0 leaves it to the menu.
  float adsInGameInterstitialsInterval = 0, adsInGameInterstitialsInitialDelay = 0;

  void Load() override;
  void Save() override;
  void RetrieveValues() override;
};
