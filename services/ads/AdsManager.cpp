/*
 * Passes requests for ads on to the interstitial, rewarded and banner objects, each of which may
 * be null. A full-screen ad goes through Show, which creates a Showing that pauses the game, waits
 * briefly and starts the ad. The ad reports to End, which waits again, resumes the game and then
 * calls the requester. The pointer to the Showing also marks that an ad is in progress, so a
 * second request fails meanwhile.
 */
#include "services/ads/AdsManager.h"

#include <stdexcept>

#include "engine/base/EnumNames.h"
#include "engine/draw/Camera.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/Graphic.h"
#include "foundation/ApplicationUtil.h"
#include "foundation/Container.h"
#include "foundation/Log.h"
#include "foundation/TextForm.h"
#include "foundation/ThreadUtil.h"
#include "foundation/User.h"
#include "services/RemoteConfigBase.h"
#include "services/ads/AdMobBanner.h"
#include "services/ads/AdMobInterstitial.h"
#include "services/ads/AdMobRewardedAd.h"

namespace {

// The seconds between pausing the game and the ad, and between the ad and resuming the game.
constexpr float PRE_AD_DELAY = 0.1f;
constexpr float POST_AD_DELAY = 0.1f;

constexpr std::chrono::hours REQUIRED_NO_ANR_TIMESPAN{24};

// Above everything in the app except the ads.
constexpr int CURTAIN_ORDER = 30000;

}  // namespace

// Pauses the game and hides it behind a curtain, and keeps the callback for the end of the ad.
struct AdsManager::Showing {
  // The time scale is saved before it is set to 0, so a game that ran at 0.5 goes on at 0.5 and
  // not at 1.
  explicit Showing(AdCallback callback) : callback(std::move(callback)), timeScale(Clock::Get().timeScale) {
    Clock::Get().timeScale = 0;
    Mixer::Get().SetPaused(true, Mixer::Silence::Ad);
    SceneObject& object = World::Get().AddObject("AdCurtain");
    World::Get().KeepWhenUnloaded(object);
    curtain = object;
    Canvas& canvas = AddCanvas(object, "Canvas");
    canvas.sortingLayer = SortingLayer::Popups;
    canvas.order = CURTAIN_ORDER;
    AddBox(canvas.Object(), "Cloth", Filling(), View{}.background);
  }
  void LetTheGameGoOn() const {
    // The curtain is a scene object that this struct doesn't own, so it may already be gone.
    if (curtain) curtain->DestroyNow();
    Mixer::Get().SetPaused(false, Mixer::Silence::Ad);
    Clock::Get().timeScale = timeScale;
  }

  // Taken by the first call of End.
  AdCallback callback;
  float timeScale;
  Ref<SceneObject> curtain;
};

AdsManager& AdsManager::instance() { return Container::instance().GetOrMake<AdsManager>(); }

void AdsManager::Initialize(Provider provider) {
  if (provider != Provider::AdMob) return Log::Error("Unsupported ad provider: " + EnumName(provider));
  try {
    Initialize(std::make_shared<AdMobInterstitial>(), std::make_shared<AdMobRewardedAd>(),
               std::make_shared<AdMobBanner>());
  } catch (...) {
    Log::CurrentException();
  }
}

void AdsManager::Initialize(std::shared_ptr<FullScreenAds> newInterstitial,
                            std::shared_ptr<FullScreenAds> newRewardedAd, std::shared_ptr<IBanner> newBanner) {
  // All three are in place before the first Initialize, because loading depends on
  // loadingBlocked(), which asks each of them.
  banner = std::move(newBanner);
  interstitial = std::move(newInterstitial);
  rewardedAd = std::move(newRewardedAd);
  if (banner) banner->Initialize();
  if (interstitial) interstitial->Initialize();
  if (rewardedAd) rewardedAd->Initialize();
}

// ---- Full-screen ads ----

bool AdsManager::IsReady(const Kind& ads, const std::string& placement) const {
  // The ad object is asked last, as its answer can have side effects: AdMobRewardedAd::IsReady
  // lifts that class's own loading block. This doesn't happen while another ad blocks loading.
  return ads && !loadingBlocked() && ads->IsReady(placement);
}

void AdsManager::ShowInterstitial(const std::string& placement, AdCallback callback) {
  Show(&AdsManager::interstitial, placement, std::move(callback));
}

void AdsManager::ShowRewardedAd(const std::string& placement, AdCallback callback) {
  Show(&AdsManager::rewardedAd, placement, std::move(callback));
}

// The pointer to the member tells the two kinds apart, and lets the delayed call look up the ad
// object afresh. The callback must not be empty, as End takes an empty one for an ad that has
// already ended.
void AdsManager::Show(Kind AdsManager::*kind, const std::string& placement, AdCallback callback) {
  if (graphicsDisabled() || !IsReady(this->*kind, placement)) return callback(false, "");
  bool isRewarded = kind == &AdsManager::rewardedAd;
  Log::Info(isRewarded ? "AdsManager: Showing rewarded ad" : "AdsManager: Showing interstitial");
  present = std::make_shared<Showing>(std::move(callback));
  // The ad may keep this function longer than the Showing lives. The weak pointer ties it to its
  // own ad, so a late call can't end the next one.
  auto end = [isRewarded, showing = std::weak_ptr(present)](bool success, const std::string& adInfo) {
    Log::Info(isRewarded ? "AdsManager: Rewarded ad finished: " + TextForm(success)
                         : "AdsManager: Interstitial finished");
    End(showing, success, adInfo);
  };
  ThreadUtil::CallLater(PRE_AD_DELAY, [=] { (instance().*kind)->Show(placement, end); });
}

void AdsManager::End(const std::weak_ptr<Showing>& ended, bool success, const std::string& adInfo) {
  auto showing = ended.lock();
  // The first call takes the callback. A second one within the 0.1 seconds before the game resumes
  // finds it empty, and one after that finds no Showing at all. Both return without effect.
  AdCallback callback = showing ? std::exchange(showing->callback, nullptr) : nullptr;
  if (!callback) return;
  ThreadUtil::CallLater(POST_AD_DELAY, [=] {
    // The pointer is cleared and the game resumed before the callback runs, so the callback may
    // ask for another ad straight away.
    std::exchange(instance().present, nullptr)->LetTheGameGoOn();
    callback(success, adInfo);
  });
}

void AdsManager::TrackInterstitialNotReady(const std::string& placement) {
  if (interstitial) interstitial->TrackNotReady(placement);
}

bool AdsManager::showing() const {
  return (interstitial && interstitial->showing()) || (rewardedAd && rewardedAd->showing());
}

// ---- Banners ----

void AdsManager::ShowBanner(const std::string& placement) {
  if (banner) banner->Show(placement);
}

void AdsManager::HideBanner(const std::string& placement) {
  if (banner) banner->Hide(placement);
}

int AdsManager::AddBannerHeightListener(const std::string& placement, IBanner::HeightListener listener) {
  // Without a banner the id is 0, which can be handed back, as removing does nothing then either.
  return banner ? banner->AddHeightListener(placement, std::move(listener)) : 0;
}

void AdsManager::RemoveBannerHeightListener(const std::string& placement, int listener) {
  if (banner) banner->RemoveHeightListener(placement, listener);
}

// ---- Loading and consent ----

bool AdsManager::loadingBlocked() const {
  return (interstitial && interstitial->blocksLoading()) || (rewardedAd && rewardedAd->blocksLoading()) ||
         (banner && banner->blocksLoading());
}

bool AdsManager::enoughFreeRam() {
  int free = MemoryInfo::freeMemoryMB();
  // With a limit of 200, for example, 200 is enough and 199 is not. A negative amount passes
  // whatever the limit.
  return free < 0 || free >= RemoteConfigBase::instance().adsMinFreeRam;
}

bool AdsManager::lastANRIsFine() {
  // After a freeze at 10:00 this stays false up to and including 10:00 the next day.
  return Clock::Get().UtcNow() > User::instance().lastANRAt + REQUIRED_NO_ANR_TIMESPAN;
}

Routine AdsManager::RequestTrackingAuthorizationCo() {
  AdsManager& manager = instance();
  // The exchange sets the flag and returns its old value, so the first call goes on and each later
  // one throws.
  if (std::exchange(manager.trackingAuthorizationRequestedInThisSession, true)) {
    throw std::logic_error("RequestTrackingAuthorization called twice in this session!");
  }
  // This system doesn't ask whether ads may track the user.
  manager.isTrackingAuthorized = true;
  // Nothing is awaited here, but this statement is what makes the function a coroutine.
  co_return;
}
