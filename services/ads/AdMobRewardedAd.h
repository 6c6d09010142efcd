#pragma once

#include "services/ads/AdMobAdBase.h"

// Ads that the player watches for a reward.
class AdMobRewardedAd : public AdMobAdBase {
 public:
  AdMobRewardedAd() : AdMobAdBase({AdFormat::Rewarded, AdTypeName::REWARDED, 2}) {}

  static inline AdUnits adUnitsByPlacement;
  // No ads are loaded while this is on. IsReady switches it off.
  static inline bool loadingBlocked = false;

  bool IsReady(const std::string& placement) override {
    loadingBlocked = false;
    return AdMobAdBase::IsReady(placement);
  }

 protected:
  const AdUnits& GetAdUnitsByPlacement() const override { return adUnitsByPlacement; }
  bool IsLoadingBlocked() const override { return loadingBlocked; }
  void ShowAd(LoadedAd& ad, LoadedAd::Events events) override {
    userEarnedReward = false;
    AdMobAdBase::ShowAd(ad, std::move(events));
  }
  void OnReward(double amount) override { userEarnedReward = amount > 0; }
  void FireCallback(const std::string& placement, CallbackReason reason, const std::string& adInfo) override;

 private:
  bool userEarnedReward = false;
};
