/*
 * Keeps one full-screen ad in stock for each placement and takes it from loading through showing
 * to replacement. GetPlacementToLoad names what is needed, LoadAd requests it, and OnLoadAd puts
 * the answer into the placement's holder. Show stores the caller's callback there and gives the ad
 * its handlers; however the show ends, FireCallback takes the callback out and marks the ad as
 * used up. The next GetPlacementToLoad then clears the holder. Loads and shows are numbered, so
 * that timers and late answers of earlier attempts are recognised.
 */
#include "services/ads/AdMobAdBase.h"

#include "engine/base/EnumNames.h"
#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"
#include "services/AnalyticsService.h"
#include "services/SharedTracking.h"
#include "services/ads/AdMobWrapper.h"

namespace {

constexpr std::chrono::seconds AD_EXPIRATION{3600};
// How long an ad may take to open before it counts as failed. Once it has opened, there is no limit, as the player
// closes it.
constexpr float LONGEST_OPENING_SECONDS = 300;
// The network also reports this error for ads that are shown after all.
constexpr const char* DOUBTFUL_FAILURE = "Timeout for show call succeed.";
constexpr float SECONDS_OF_DOUBT = 3;

std::string GetAdResponseInfo(const LoadedAd& ad) { return ad.mediationAdapterClassName + " id: " + ad.responseId; }

}  // namespace

// The object must already be owned by a shared_ptr, as WhileAlive uses weak_from_this. The loader
// is created only when the wrapper calls back, so adsLoader is null until then.
void AdMobAdBase::Initialize() {
  AdMobWrapper::instance().Initialize(WhileAlive([](AdMobAdBase& self) {
    self.adsLoader = AdsLoader::Start(self, {.trackingNetwork = AdMobWrapper::TRACKING_NETWORK,
                                             .adType = self.options.adType,
                                             .initialLoadDelay = self.options.initialLoadDelay});
  }));
}

// ---- Loading ----

std::optional<std::string> AdMobAdBase::GetPlacementToLoad() {
  // A callback that is still set belongs to a show under way, and DestroyAd would throw it away,
  // so nothing is replaced until it has fired.
  if (IsLoadingBlocked() || showing()) return std::nullopt;
  for (const auto& [placement, unit] : GetAdUnitsByPlacement()) {
    AdHolder& holder = adHoldersByPlacement[placement];
    if (!holder.ad) {
      if (!holder.load) return placement;
      continue;
    }
    // An ad that is exactly 3600 seconds old is kept, one of 3601 is replaced. After a show the
    // age doesn't matter.
    bool isExpired = Clock::Get().UtcNow() - holder.updatedAt > AD_EXPIRATION;
    if (isExpired) Log::Info("AdMobAdBase ad expired: " + options.adType + " " + placement);
    if (!isExpired && !holder.readyToDestroy) continue;
    // The next call returns this placement.
    DestroyAd(holder);
    return std::nullopt;
  }
  return std::nullopt;
}

void AdMobAdBase::LoadAd(const std::string& placement) {
  AdHolder& holder = adHoldersByPlacement[placement];
  // Stored before Load is called, so that an answer during that call matches too. If load 7 times
  // out, OnLoadAd sets the number to 0, and a late answer for 7 is dropped together with its ad.
  // The next load gets a higher number, so the timer of load 7 can't end it.
  int load = holder.load = ++loads;
  holder.updatedAt = Clock::Get().UtcNow();
  ThreadUtil::CallLater(AdsLoader::LOAD_TIMEOUT, WhileAlive([placement, load](AdMobAdBase& self) {
                          self.OnLoadAd(placement, load, nullptr, "Timeout");
                        }));
  AdNetwork::Get()->Load(
      AdMobWrapper::instance().CreateAppRequestBuilder(options.format, GetAdUnitId(placement)),
      WhileAlive([placement, load](AdMobAdBase& self, std::unique_ptr<LoadedAd> ad, const std::string& error) {
        self.OnLoadAd(placement, load, std::move(ad), error);
      }));
}

void AdMobAdBase::OnLoadAd(const std::string& placement, int load, std::unique_ptr<LoadedAd> ad,
                           const std::string& error) {
  AdHolder& holder = adHoldersByPlacement[placement];
  // This load was already answered, or has timed out.
  if (holder.load != load) return;
  holder.load = 0;
  // An ad that comes with an error counts as failed. The holder is left without ad and load, so
  // GetPlacementToLoad offers the placement again.
  if (!ad || !error.empty()) {
    std::string message = error.empty() ? "N/A" : error;
    Log::Error("AdMobAdBase loadAdError " + message);
    adsLoader->NotifyAdFailedToLoad(placement, message);
    return;
  }
  Log::Info("AdMobAdBase OnAdLoaded ad info: " + options.adType + " " + GetAdResponseInfo(*ad));
  holder.ad = std::move(ad);
  // FireCallback sets this even if Show found no ad. Without the reset, the new ad would be
  // destroyed unseen.
  holder.readyToDestroy = false;
  holder.updatedAt = Clock::Get().UtcNow();
  adsLoader->NotifyAdLoaded(placement);
}

// ---- Showing ----

bool AdMobAdBase::IsReady(const std::string& placement) {
  auto holder = adHoldersByPlacement.find(placement);
  return holder != adHoldersByPlacement.end() && IsAdLoaded(holder->second);
}

bool AdMobAdBase::showing() const {
  return std::ranges::any_of(adHoldersByPlacement, [](const auto& entry) { return bool(entry.second.callback); });
}

void AdMobAdBase::TrackNotReady(const std::string& placement) {
  SharedTracking::TrackAdNotReady({AdMobWrapper::TRACKING_NETWORK, options.adType, placement});
}

void AdMobAdBase::Show(const std::string& placement, AdCallback callback) {
  // A placement has no holder before the loader has asked for it, and none is created here just to
  // say no.
  if (!adHoldersByPlacement.contains(placement)) return callback(false, "");
  AdHolder& holder = adHoldersByPlacement[placement];
  if (holder.callback) Log::Error("AdMobAdBase: Ignoring callback still set!");
  holder.callback = std::move(callback);
  holder.callbackReason = CallbackReason::None;
  if (!IsAdLoaded(holder)) return FireCallback(placement, CallbackReason::NotLoaded, "");
  adsLoader->NotifyAdShow();
  int show = holder.show = ++shows;
  holder.isOpen = false;
  ThreadUtil::CallLater(LONGEST_OPENING_SECONDS, WhileAlive([placement, show](AdMobAdBase& self) {
                          AdHolder& shown = self.adHoldersByPlacement[placement];
                          // The timer of show 3 finds another number if show 4 has begun.
                          // DestroyAd resets the holder's number to 0, but the counter goes on, so
                          // numbers aren't reused.
                          if (shown.show != show || !shown.callback || shown.isOpen) return;
                          // This also removes anything of the ad that is on the screen.
                          shown.ad = nullptr;
                          self.OnAdFailedToShow(placement, "Timeout");
                        }));
  try {
    ShowAd(*holder.ad, Relays(placement));
  } catch (...) {
    Log::CurrentException();
    OnAdFailedToShow(placement, "Exception");
  }
}

void AdMobAdBase::ShowAd(LoadedAd& ad, LoadedAd::Events events) {
  AdMobWrapper::instance().UpdateVolume();
  ad.Show(std::move(events));
}

LoadedAd::Events AdMobAdBase::Relays(const std::string& placement) {
  // Read now and copied into the handlers, as the holder may have lost its ad when they run.
  std::string adInfo = GetAdResponseInfo(*adHoldersByPlacement[placement].ad);
  std::string adapter = adHoldersByPlacement[placement].ad->mediationAdapterClassName;
  return {
      .opened = WhileAlive([=](AdMobAdBase& self) {
        self.adHoldersByPlacement[placement].isOpen = true;
        self.adsLoader->NotifyAdOpening(placement);
      }),
      .closed = WhileAlive([=](AdMobAdBase& self) {
        self.adsLoader->NotifyAdImpression(placement);
        self.FireCallback(placement, CallbackReason::Success, adInfo);
      }),
      .failedToShow = WhileAlive([=](AdMobAdBase& self, const std::string& error) {
        if (error != DOUBTFUL_FAILURE) return self.OnAdFailedToShow(placement, error);
        Log::Info("AdMobAdBase OnAdFailedToShow delaying " + error);
        ThreadUtil::CallLater(SECONDS_OF_DOUBT, self.WhileAlive([=](AdMobAdBase& later) {
          if (later.adHoldersByPlacement[placement].callback) later.OnAdFailedToShow(placement, error);
        }));
      }),
      .rewarded = WhileAlive([](AdMobAdBase& self, double amount) { self.OnReward(amount); }),
      .paid = WhileAlive([=](AdMobAdBase& self, std::int64_t micros, const std::string& currency, int precision) {
        TrackingExtraInfo parameters;
        parameters.Set("valuemicros", micros);
        parameters.Set("currency", currency);
        parameters.Set("precision", precision);
        parameters.Set("adunitid", self.GetAdUnitId(placement));
        parameters.Set("network", adapter);
        AnalyticsService::Get().LogEvent("paid_ad_impression", parameters);
      }),
  };
}

void AdMobAdBase::OnAdFailedToShow(const std::string& placement, const std::string& error) {
  adsLoader->NotifyAdShowFailed(placement, error);
  FireCallback(placement, CallbackReason::FailedToShow, "");
}

// An override can delay this: if a rewarded ad closes before its reward is reported, the callback
// stays set for 0.2 seconds more, and showing() stays true.
void AdMobAdBase::FireCallback(const std::string& placement, CallbackReason reason, const std::string& adInfo) {
  AdHolder& holder = adHoldersByPlacement[placement];
  // Taken out before it is called, so that the callback can already call Show for this placement
  // again. A second end of the same show finds it empty and is only logged.
  AdCallback callback = std::exchange(holder.callback, nullptr);
  if (!callback) {
    return Log::Error("AdMobAdBase " + options.adType + " callback already fired! Was: " +
                      EnumName(holder.callbackReason) + ", Now: " + EnumName(reason));
  }
  // The ad itself is kept for now, as this can run inside one of its own handlers.
  holder.readyToDestroy = true;
  holder.callbackReason = reason;
  callback(reason == CallbackReason::Success, adInfo);
}
