#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Clock.h"
#include "engine/core/Routine.h"
#include "services/SharedTracking.h"

// Loads ads when its AdsLoader tells it to. It owns the loader.
class IAdsLoaderWorker {
 public:
  // A placement that needs a new ad, or nothing. As this is called before each load, it is also the moment to destroy
  // old ads.
  virtual std::optional<std::string> GetPlacementToLoad() = 0;
  bool WillLoadAd() { return GetPlacementToLoad().has_value(); }
  virtual void LoadAd(const std::string& placement) = 0;

 protected:
  ~IAdsLoaderWorker() = default;
};

// Decides when the next ad of one kind is loaded: only with an internet connection and enough memory, never while a
// full-screen ad is being loaded, and less and less often after failures. It also reports what happens to the ads.
class AdsLoader {
 public:
  // In seconds. Workers treat a load that takes longer as failed, as it would otherwise block all further ads.
  static constexpr float LOAD_TIMEOUT = 60;

  struct Options {
    // The names in reports.
    std::string trackingNetwork, adType;
    float initialLoadDelay = 0;
    // Whether other ads may be loaded and shown at the same time.
    bool canLoadInBackground = false;
  };
  AdsLoader(IAdsLoaderWorker& worker, Options options) : worker(worker), options(std::move(options)) {}
  // Creates a loader, which starts to work after its initial delay.
  static std::shared_ptr<AdsLoader> Start(IAdsLoaderWorker& worker, Options options);

  bool loading() const { return endedCounts < startedCounts; }
  bool blocksLoading() const { return loading() && !options.canLoadInBackground; }

  // ---- Called by the worker ----

  void NotifyAdLoaded(const std::string& placement);
  void NotifyAdFailedToLoad(const std::string& placement, const std::string& error);
  void NotifyAdShow() { showAt = Clock::Get().RealTime(); }
  void NotifyAdOpening(const std::string& placement);
  // The ad was shown and closed.
  void NotifyAdImpression(const std::string& placement);
  void NotifyAdShowFailed(const std::string& placement, const std::string& error);

 private:
  static constexpr float MIN_LOAD_INTERVAL = 5, MAX_LOAD_INTERVAL = 300;

  static Routine Poll(std::weak_ptr<AdsLoader> loader, float initialDelay);
  bool IsAllowed() const;
  bool WantsToLoad() const;
  void Load();
  TrackedAd Tracked(const std::string& placement) const { return {options.trackingNetwork, options.adType, placement}; }
  void WaitForInterval() { loadNextAt = Clock::Get().RealTime() + loadInterval; }

  IAdsLoaderWorker& worker;
  Options options;
  float loadInterval = MIN_LOAD_INTERVAL;
  int startedCounts = 0, endedCounts = 0;
  // In real seconds since the start.
  double loadNextAt = 0;
  std::optional<double> showAt;
  std::map<std::string, double> loadingStartedAtByPlacement;
};
