#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Clock.h"
#include "engine/core/Routine.h"
#include "services/SharedTracking.h"

// Whose ads an AdsLoader loads. It owns the loader.
class IAdsLoaderWorker {
 public:
  // Where an ad is missing. Asked before each load, and so also the moment to give stale ads back.
  virtual std::optional<std::string> GetPlacementToLoad() = 0;
  bool WillLoadAd() { return GetPlacementToLoad().has_value(); }
  virtual void LoadAd(const std::string& placement) = 0;

 protected:
  ~IAdsLoaderWorker() = default;
};

// Decides when the next ad of one kind is loaded: only with internet and enough memory, never beside another, and after
// failures less and less often. It also reports what becomes of the ads.
class AdsLoader {
 public:
  // In seconds. Workers count a load that takes longer as failed, or it would keep all further ads away.
  static constexpr float LOAD_TIMEOUT = 60;

  struct Options {
    // As they are reported.
    std::string trackingNetwork, adType;
    float initialLoadDelay = 0;
    // Loads disturb nobody else.
    bool canLoadInBackground = false;
  };
  AdsLoader(IAdsLoaderWorker& worker, Options options) : worker(worker), options(std::move(options)) {}
  // One that is at work from now on.
  static std::shared_ptr<AdsLoader> Start(IAdsLoaderWorker& worker, Options options);

  bool loading() const { return endedCounts < startedCounts; }
  bool blocksLoading() const { return loading() && !options.canLoadInBackground; }

  // ---- What the worker tells of its ads ----

  void NotifyAdLoaded(const std::string& placement);
  void NotifyAdFailedToLoad(const std::string& placement, const std::string& error);
  void NotifyAdShow() { showAt = Clock::Get().RealTime(); }
  void NotifyAdOpening(const std::string& placement);
  // It was shown and closed.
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
