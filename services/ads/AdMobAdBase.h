#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Clock.h"
#include "services/ads/AdNetwork.h"
#include "services/ads/AdTypes.h"
#include "services/ads/AdsLoader.h"

// Full-screen ads of one format. There is one for each placement, which is loaded in advance, shown once, and replaced
// if it gets too old.
class AdMobAdBase : public FullScreenAds, public IAdsLoaderWorker, public std::enable_shared_from_this<AdMobAdBase> {
 public:
  using AdUnits = std::map<std::string, std::string>;

  void Initialize() override;
  bool IsReady(const std::string& placement) override;
  void Show(const std::string& placement, AdCallback callback) override;
  bool showing() const override;
  bool blocksLoading() const override { return adsLoader && adsLoader->blocksLoading(); }
  void TrackNotReady(const std::string& placement) override;

  std::optional<std::string> GetPlacementToLoad() override;
  void LoadAd(const std::string& placement) override;

 protected:
  enum class CallbackReason { FailedToShow, None, NotLoaded, Success, UserCancelled };

  struct Options {
    AdFormat format;
    std::string adType;
    float initialLoadDelay;
  };
  explicit AdMobAdBase(Options options) : options(std::move(options)) {}

  virtual const AdUnits& GetAdUnitsByPlacement() const = 0;
  const std::string& GetAdUnitId(const std::string& placement) const { return GetAdUnitsByPlacement().at(placement); }
  // While this returns true, no ads are loaded.
  virtual bool IsLoadingBlocked() const = 0;
  virtual void ShowAd(LoadedAd& ad, LoadedAd::Events events);
  virtual void OnReward([[maybe_unused]] double amount) {}
  // Called when the ad has ended or failed. Calls the callback that was passed to Show.
  virtual void FireCallback(const std::string& placement, CallbackReason reason, const std::string& adInfo);

  // Returns a function that calls `action` with this object as its first argument, or does nothing if this object was
  // destroyed.
  template <class Action>
  auto WhileAlive(Action action) {
    return [weak = weak_from_this(), action = std::move(action)](auto&&... arguments) {
      if (auto self = weak.lock()) action(*self, std::forward<decltype(arguments)>(arguments)...);
    };
  }

 private:
  struct AdHolder {
    UtcTime updatedAt = Clock::Get().UtcNow();
    // The number of the load that is under way, or 0.
    int load = 0;
    std::unique_ptr<LoadedAd> ad;
    // Whether an attempt to show the ad has ended, so that it must be replaced.
    bool readyToDestroy = false;
    // The number of the last call of Show, and whether the ad has opened since then.
    int show = 0;
    bool isOpen = false;
    // The callback for the end of the ad; empty if it isn't being shown.
    AdCallback callback;
    CallbackReason callbackReason = CallbackReason::None;
  };

  static bool IsAdLoaded(const AdHolder& holder) { return holder.ad && holder.ad->CanShow(); }
  static void DestroyAd(AdHolder& holder) { holder = {}; }
  void OnLoadAd(const std::string& placement, int load, std::unique_ptr<LoadedAd> ad, const std::string& error);
  LoadedAd::Events Relays(const std::string& placement);
  void OnAdFailedToShow(const std::string& placement, const std::string& error);

  Options options;
  std::shared_ptr<AdsLoader> adsLoader;
  std::map<std::string, AdHolder> adHoldersByPlacement;
  int loads = 0, shows = 0;
};
