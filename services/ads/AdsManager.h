#pragma once

#include <memory>
#include <string>

#include "engine/core/Routine.h"
#include "engine/ui/Canvas.h"
#include "services/ads/AdTypes.h"

// Shows the app's ads. It doesn't decide when to show them.
//
// While a full-screen ad is shown, the game is paused, silent and can't be touched. Without an ad service there are no
// ads, and requests for them fail at once.
class AdsManager {
 public:
  static AdsManager& instance();

  enum class Provider { AdMob, Other };
  // Call this when the ad service is ready.
  void Initialize(Provider provider = Provider::AdMob);
  // With other kinds of ads, for tests. Each may be null.
  void Initialize(std::shared_ptr<FullScreenAds> interstitial, std::shared_ptr<FullScreenAds> rewardedAd,
                  std::shared_ptr<IBanner> banner);

  bool IsInterstitialReady(const std::string& placement) const { return IsReady(interstitial, placement); }
  bool IsRewardedAdReady(const std::string& placement) const { return IsReady(rewardedAd, placement); }
  // These call back exactly once, when the game continues.
  void ShowInterstitial(const std::string& placement, AdCallback callback);
  void ShowRewardedAd(const std::string& placement, AdCallback callback);
  void TrackInterstitialNotReady(const std::string& placement);
  bool showing() const;

  void ShowBanner(const std::string& placement);
  void HideBanner(const std::string& placement);
  bool IsBannerActive(const std::string& placement) const { return banner && banner->IsActive(placement); }
  // Returns the id that RemoveBannerHeightListener expects.
  int AddBannerHeightListener(const std::string& placement, IBanner::HeightListener listener);
  void RemoveBannerHeightListener(const std::string& placement, int listener);
  // Converts a height in pixels to canvas units.
  static float ComputeLocalBannerHeight(const Canvas& canvas, float height) { return height / canvas.PixelsPerUnit(); }

  // Whether a full-screen ad is being loaded, so that no other ads may be loaded or shown.
  bool loadingBlocked() const;
  static bool enoughFreeRam();
  // False if the app has frozen within the last day.
  static bool lastANRIsFine();

  // Asks users whether ads may track them, if the system has such a question. Can be called once per run.
  static Routine RequestTrackingAuthorizationCo();
  bool trackingAuthorized() const { return isTrackingAuthorized; }

  // The volume of ads, from 0 to 1.
  float volume = 1;

 private:
  using Kind = std::shared_ptr<FullScreenAds>;
  struct Showing;

  bool graphicsDisabled() const { return present != nullptr; }
  bool IsReady(const Kind& ads, const std::string& placement) const;
  void Show(Kind AdsManager::*kind, const std::string& placement, AdCallback callback);
  // Resumes the game a moment later. Only the first call for each ad has an effect.
  static void End(const std::weak_ptr<Showing>& ended, bool success, const std::string& adInfo);

  Kind interstitial, rewardedAd;
  std::shared_ptr<IBanner> banner;
  // Exists while the game is paused for an ad.
  std::shared_ptr<Showing> present;
  bool isTrackingAuthorized = false;
  bool trackingAuthorizationRequestedInThisSession = false;
};
