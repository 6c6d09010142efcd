#pragma once

#include "services/RemoteConfigBase.h"

// The values of this app that can be configured remotely.
class VellumoRemoteConfig : public RemoteConfigBase {
 public:
  VellumoRemoteConfig() : RemoteConfigBase("VellumoRemoteConfig") { Load(); }
  static VellumoRemoteConfig& instance() { return dynamic_cast<VellumoRemoteConfig&>(RemoteConfigBase::instance()); }

  // The time between ads that interrupt a game, and before the first one of a run, in seconds; 0 uses the menu's
  // values.
  float adsInGameInterstitialsInterval = 0, adsInGameInterstitialsInitialDelay = 0;

  void Load() override;
  void Save() override;
  void RetrieveValues() override;
};
