#pragma once

#include <memory>
#include <string>

#include "engine/core/Routine.h"
#include "engine/ui/Canvas.h"
#include "services/ads/AdTypes.h"

// Through this the app shows ads. When it shows them is for others to decide.
//
// While a full-screen ad is on, the game stands still, silent and out of reach. Without an ad service there are no ads,
// and who asks for one is told so at once.
class AdsManager {
 public:
  static AdsManager& instance();

  enum class Provider { AdMob, Other };
  // To be called when the ad service is ready.
  void Initialize(Provider provider = Provider::AdMob);
  // With other kinds of ads, for tests. Each may be null.
  void Initialize(std::shared_ptr<FullScreenAds> interstitial, std::shared_ptr<FullScreenAds> rewardedAd,
                  std::shared_ptr<IBanner> banner);

  bool IsInterstitialReady(const std::string& placement) const { return IsReady(interstitial, placement); }
  bool IsRewardedAdReady(const std::string& placement) const { return IsReady(rewardedAd, placement); }
  // Call back once, when the game goes on.
  void ShowInterstitial(const std::string& placement, AdCallback callback);
  void ShowRewardedAd(const std::string& placement, AdCallback callback);
  void TrackInterstitialNotReady(const std::string& placement);
  bool showing() const;

  void ShowBanner(const std::string& placement);
  void HideBanner(const std::string& placement);
  bool IsBannerActive(const std::string& placement) const { return banner && banner->IsActive(placement); }
  // Gives the number that RemoveBannerHeightListener takes.
  int AddBannerHeightListener(const std::string& placement, IBanner::HeightListener listener);
  void RemoveBannerHeightListener(const std::string& placement, int listener);
  // In units of the canvas, for a height in pixels.
  static float ComputeLocalBannerHeight(const Canvas& canvas, float height) { return height / canvas.PixelsPerUnit(); }

  // What the loading of ads must wait for.
  bool loadingBlocked() const;
  static bool enoughFreeRam();
  // The app has not hung for a day.
  static bool lastANRIsFine();

  // Asks the user whether ads may follow him, where the system has such a question. Once in a run.
  static Routine RequestTrackingAuthorizationCo();
  bool trackingAuthorized() const { return isTrackingAuthorized; }

  // How loud ads are, from 0 to 1.
  float volume = 1;

 private:
  using Kind = std::shared_ptr<FullScreenAds>;
  struct Showing;

  bool graphicsDisabled() const { return present != nullptr; }
  bool IsReady(const Kind& ads, const std::string& placement) const;
  void Show(Kind AdsManager::*kind, const std::string& placement, AdCallback callback);
  // Lets the game go on a moment later. Only the first call for a showing does anything.
  static void End(const std::weak_ptr<Showing>& ended, bool success, const std::string& adInfo);

  Kind interstitial, rewardedAd;
  std::shared_ptr<IBanner> banner;
  // There from the freezing of the game until it goes on.
  std::shared_ptr<Showing> present;
  bool isTrackingAuthorized = false;
  bool trackingAuthorizationRequestedInThisSession = false;
};
