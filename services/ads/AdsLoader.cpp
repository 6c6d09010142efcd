/*
 * Polls once a second whether a worker needs an ad, and has it loaded if connection, memory and
 * the other ads allow it. The worker reports the outcome through the Notify methods, which count
 * the load as ended, set the earliest time for the next one and send the reports. Until such an
 * answer comes, loading() stays true and no further load starts.
 */
#include "services/ads/AdsLoader.h"

#include <algorithm>

#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"
#include "services/Answer.h"
#include "services/ads/AdNetwork.h"
#include "services/ads/AdsManager.h"

namespace {

constexpr float POLL_SECONDS = 1;

}  // namespace

// The coroutine holds only a weak pointer, so the caller must keep the result. Dropping it ends
// the polling.
std::shared_ptr<AdsLoader> AdsLoader::Start(IAdsLoaderWorker& worker, Options options) {
  auto loader = std::make_shared<AdsLoader>(worker, options);
  ThreadUtil::StartCoroutine(Poll(loader, options.initialLoadDelay));
  return loader;
}

Routine AdsLoader::Poll(std::weak_ptr<AdsLoader> loader, float initialDelay) {
  co_await RealSeconds(initialDelay);
  while (!loader.expired()) {
    bool wants = false;
    try {
      wants = loader.lock()->WantsToLoad();
    } catch (...) {
      Log::CurrentException();
    }
    if (wants) {
      Answer<bool> isConnected;
      AdNetwork::Get()->CheckConnection(isConnected.Callback());
      co_await isConnected.Arrives();
      auto self = loader.lock();
      try {
        // The loader may be gone and another ad may be loading by the time the answer arrives, so
        // both are checked again.
        if (self && *isConnected && AdsManager::enoughFreeRam() && self->IsAllowed()) self->Load();
      } catch (...) {
        Log::CurrentException();
      }
    }
    co_await RealSeconds(POLL_SECONDS);
  }
}

bool AdsLoader::IsAllowed() const { return !loading() && !AdsManager::instance().loadingBlocked(); }

bool AdsLoader::WantsToLoad() const {
  // The worker comes last because asking it may destroy old ads.
  return IsAllowed() && AdsManager::enoughFreeRam() && Clock::Get().RealTime() > loadNextAt && worker.WillLoadAd();
}

void AdsLoader::Load() {
  WaitForInterval();
  std::optional<std::string> placement = worker.GetPlacementToLoad();
  if (!placement) return;
  // All this is done first, as the answer may arrive during the call of LoadAd.
  loadingStartedAtByPlacement[*placement] = Clock::Get().RealTime();
  ++startedCounts;
  SharedTracking::TrackAdRequest(Tracked(*placement));
  Log::Info("AdsLoader loading " + options.trackingNetwork + " " + options.adType + " " + *placement);
  worker.LoadAd(*placement);
}

void AdsLoader::NotifyAdLoaded(const std::string& placement) {
  loadInterval = MIN_LOAD_INTERVAL;
  WaitForInterval();
  ++endedCounts;
  double now = Clock::Get().RealTime();
  // Taking the entry out keeps a later report from using an old start time. After a failure the
  // entry stays, and the next load overwrites it.
  auto startedAt = loadingStartedAtByPlacement.extract(placement);
  if (startedAt) {
    SharedTracking::TrackAdLoaded(Tracked(placement), float(now), float(now - startedAt.mapped()));
  } else {
    Log::Warning("AdsLoader: Cannot compute load duration for placement " + placement);
  }
}

void AdsLoader::NotifyAdFailedToLoad(const std::string& placement, const std::string& error) {
  Log::Info("AdsLoader failed loading " + options.trackingNetwork + " " + options.adType + " " + placement);
  // Failures in a row give pauses of 10, 20, 40, 80, 160 and then 300 seconds, as 320 is over the
  // limit. A loaded ad brings the pause back to 5.
  loadInterval = std::min(2 * loadInterval, MAX_LOAD_INTERVAL);
  WaitForInterval();
  ++endedCounts;
  SharedTracking::TrackAdFailedToLoad(Tracked(placement), error);
}

void AdsLoader::NotifyAdOpening(const std::string& placement) {
  if (!showAt) return Log::Error("Ad opening without show! " + placement);
  SharedTracking::TrackAdOpenDelay(Tracked(placement), float(Clock::Get().RealTime() - *showAt));
}

void AdsLoader::NotifyAdImpression(const std::string& placement) {
  WaitForInterval();
  showAt.reset();
  SharedTracking::TrackAdImpression(Tracked(placement));
}

void AdsLoader::NotifyAdShowFailed(const std::string& placement, const std::string& error) {
  showAt.reset();
  SharedTracking::TrackAdFailedToShow(Tracked(placement), error);
}
