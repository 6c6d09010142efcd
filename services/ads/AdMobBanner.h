#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Multicast.h"
#include "services/ads/AdNetwork.h"
#include "services/ads/AdTypes.h"
#include "services/ads/AdsLoader.h"

// Banners, one for each placement. Visible ones are regularly replaced.
class AdMobBanner : public IBanner, public IAdsLoaderWorker, public std::enable_shared_from_this<AdMobBanner> {
 public:
  // If this is empty, there are no banners.
  static inline std::map<std::string, std::string> adUnitsByPlacement;

  void Initialize() override;
  void Show(const std::string& placement) override;
  void Hide(const std::string& placement) override;
  bool IsActive(const std::string& placement) const override;
  bool blocksLoading() const override { return adsLoader && adsLoader->blocksLoading(); }
  // If the height is already known, the listener is called at once.
  int AddHeightListener(const std::string& placement, HeightListener listener) override;
  void RemoveHeightListener(const std::string& placement, int listener) override;

  std::optional<std::string> GetPlacementToLoad() override;
  void LoadAd(const std::string& placement) override;

 private:
  struct AdHolder {
    // Whether it should be visible.
    bool active = false;
    std::unique_ptr<BannerAd> ad;
    // In real seconds since the start: when a banner last arrived or was shown, and when the current load started.
    std::optional<double> updatedAt, loadingStartedAt;
    // In pixels, including the safe area below it; 0 before a banner has arrived.
    float height = 0;
    Multicast<float> heightListeners;
  };

  void OnLoaded(const std::string& placement, const std::string& error);

  std::shared_ptr<AdsLoader> adsLoader;
  std::map<std::string, AdHolder> adHoldersByPlacement;
  // How many seconds the last banner took to load.
  double lastBannerLoadingTime = 0;
};
