#pragma once

#include "services/ads/AdMobAdBase.h"

// Ads between two games.
class AdMobInterstitial : public AdMobAdBase {
 public:
  AdMobInterstitial() : AdMobAdBase({AdFormat::Interstitial, AdTypeName::INTERSTITIAL, 1}) {}

  static inline AdUnits adUnitsByPlacement;
  // No ads are loaded while this is on.
  static inline bool loadingBlocked = false;

 protected:
  const AdUnits& GetAdUnitsByPlacement() const override { return adUnitsByPlacement; }
  bool IsLoadingBlocked() const override { return loadingBlocked; }
};
