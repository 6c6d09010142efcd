/*
 * Loads a banner for each placement, shows or hides it on request, and reloads it regularly while
 * it is wanted on the screen. GetPlacementToLoad picks a placement, LoadAd starts the request, and
 * OnLoaded takes the result, whether it comes from the network, the timeout or a missing banner.
 * One BannerAd is kept for each placement and loaded again each time. The holder's `active`
 * records the wish of the caller, so it can be set before there is a banner.
 */
#include "services/ads/AdMobBanner.h"

#include <fmt/format.h>

#include "engine/draw/Screen.h"
#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"
#include "foundation/Waiting.h"
#include "services/RemoteConfigBase.h"
#include "services/ads/AdMobWrapper.h"

namespace {

constexpr float INITIAL_LOAD_DELAY = 5;
constexpr int DEFAULT_INTERVAL = 60;

}  // namespace

void AdMobBanner::Initialize() {
  AdMobWrapper::instance().Initialize([weak = weak_from_this()] {
    if (auto self = weak.lock()) {
      self->adsLoader = AdsLoader::Start(*self, {.trackingNetwork = AdMobWrapper::TRACKING_NETWORK,
                                                 .adType = AdTypeName::BANNER,
                                                 .initialLoadDelay = INITIAL_LOAD_DELAY,
                                                 .canLoadInBackground = true});
    }
  });
}

// ---- Loading ----

std::optional<std::string> AdMobBanner::GetPlacementToLoad() {
  int interval = RemoteConfigBase::instance().adsBannersInterval;
  if (interval == 0) interval = DEFAULT_INTERVAL;
  for (const auto& [placement, unit] : adUnitsByPlacement) {
    const AdHolder& holder = adHoldersByPlacement[placement];
    // Nothing has arrived or been shown yet, so the placement is loaded even if it isn't active. A
    // failed load leaves the time unset, which makes the placement due again.
    if (!holder.updatedAt) return placement;
    // Includes the loading time, so that the next banner arrives when the time of this one is over.
    double age = Clock::Get().RealTime() - *holder.updatedAt + lastBannerLoadingTime;
    // With an interval of 60 seconds and a last loading time of 4, the reload starts after 56
    // seconds. Hidden banners aren't reloaded.
    if (holder.active && age > interval) return placement;
  }
  return std::nullopt;
}

void AdMobBanner::LoadAd(const std::string& placement) {
  AdHolder& holder = adHoldersByPlacement[placement];
  if (!holder.ad) holder.ad = AdNetwork::Get()->MakeBanner(adUnitsByPlacement[placement]);
  holder.loadingStartedAt = Clock::Get().RealTime();
  // The start time is already set, so OnLoaded passes this failure on to the loader. It returns
  // before it uses the missing ad.
  if (!holder.ad) return OnLoaded(placement, "No banners");
  Log::Info("AdMobBanner: Loading banner for " + placement);
  ThreadUtil::CallLater(AdsLoader::LOAD_TIMEOUT,
                        [weak = weak_from_this(), placement, startedAt = holder.loadingStartedAt] {
                          auto self = weak.lock();
                          // The start time also identifies the load: it is empty once the load was
                          // answered, and different if another has begun.
                          if (self && self->adHoldersByPlacement[placement].loadingStartedAt == startedAt)
                            self->OnLoaded(placement, "Timeout");
                        });
  holder.ad->Load(AdMobWrapper::instance().CreateAppRequestBuilder({}, adUnitsByPlacement[placement]),
                  [weak = weak_from_this(), placement](const std::string& error) {
                    if (auto self = weak.lock()) self->OnLoaded(placement, error);
                  });
  // A banner loaded in advance stays hidden until Show. If Show came first, `active` is already
  // set and it isn't hidden.
  if (!holder.active) holder.ad->SetVisible(false);
}

void AdMobBanner::OnLoaded(const std::string& placement, const std::string& error) {
  AdHolder& holder = adHoldersByPlacement[placement];
  std::optional<double> startedAt = std::exchange(holder.loadingStartedAt, std::nullopt);
  if (!error.empty()) {
    Log::Info("AdMobBanner: Banner failed to load for " + placement);
    if (startedAt) adsLoader->NotifyAdFailedToLoad(placement, error);
    return;
  }
  holder.updatedAt = Clock::Get().RealTime();
  // Empty if the timeout came first. The loader already knows of that failure and isn't told
  // again, but the late banner is still used.
  if (startedAt) {
    lastBannerLoadingTime = *holder.updatedAt - *startedAt;
    adsLoader->NotifyAdLoaded(placement);
  }
  float safeBottom = Screen::Get().SafeArea().y;
  holder.height = holder.ad->HeightInPixels() + safeBottom;
  // Called for each banner that arrives, even if it is hidden or the height is the same as before.
  DelegateUtil::Invoke(holder.heightListeners, holder.height);
  Log::Info(fmt::format("AdMobBanner: Banner loaded for {}, {}, safeAreaAdjustY={}, height={}", placement,
                        holder.ad->mediationAdapterClassName, safeBottom, holder.height));
}

// ---- Showing ----

void AdMobBanner::Show(const std::string& placement) {
  // Before the loader exists, the request isn't remembered, and the caller has to repeat it.
  if (!adsLoader) return;
  AdHolder& holder = adHoldersByPlacement[placement];
  if (holder.active) return Log::Error("AdMobBanner: Already showing banner for " + placement);
  holder.active = true;
  if (!holder.ad) return Log::Info("AdMobBanner: No ad - cannot show " + placement);
  // Restarts the age, so that a banner that was hidden for long isn't replaced as soon as it is
  // back.
  holder.updatedAt = Clock::Get().RealTime();
  holder.ad->SetVisible(true);
  // The height is still 0 if the first banner is being loaded; OnLoaded then reports the real one.
  DelegateUtil::Invoke(holder.heightListeners, holder.height);
}

void AdMobBanner::Hide(const std::string& placement) {
  if (!adsLoader) return;
  AdHolder& holder = adHoldersByPlacement[placement];
  if (!holder.active) return Log::Error("AdMobBanner: Cannot hide - not showing banner for " + placement);
  // The height is kept and the listeners aren't told, so they can't learn from it that the banner
  // is hidden.
  holder.active = false;
  if (!holder.ad) return Log::Info("AdMobBanner: Cannot hide - No ad for " + placement);
  holder.ad->SetVisible(false);
}

bool AdMobBanner::IsActive(const std::string& placement) const {
  auto holder = adHoldersByPlacement.find(placement);
  return holder != adHoldersByPlacement.end() && holder->second.active;
}

int AdMobBanner::AddHeightListener(const std::string& placement, HeightListener listener) {
  AdHolder& holder = adHoldersByPlacement[placement];
  // An exception from this first call is only logged, so that the listener is added all the same.
  try {
    if (holder.height > 0) listener(holder.height);
  } catch (...) {
    Log::CurrentException();
  }
  return holder.heightListeners.Add(std::move(listener));
}

void AdMobBanner::RemoveHeightListener(const std::string& placement, int listener) {
  // Each placement has its own list, so the number is valid only with the placement for which it
  // was returned.
  adHoldersByPlacement[placement].heightListeners.Remove(listener);
}
