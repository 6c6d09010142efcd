#pragma once

#include "services/RemoteConfigBase.h"

// The values of this app that can be configured remotely.
class VellumoRemoteConfig : public RemoteConfigBase {
 public:
  VellumoRemoteConfig() : RemoteConfigBase("VellumoRemoteConfig") { Load(); }
  static VellumoRemoteConfig& instance() { return dynamic_cast<VellumoRemoteConfig&>(RemoteConfigBase::instance()); }

  // How many seconds must have passed before an ad may interrupt a game: since the last ad, or since the start if there
  // was none yet. 0 uses the menu's value.
  float adsInGameInterstitialsInterval = 0, adsInGameInterstitialsInitialDelay = 0;

  void Load() override;
  void Save() override;
  void RetrieveValues() override;
};
