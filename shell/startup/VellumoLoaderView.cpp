/*
 * Starts the app and its services in a fixed order: welcome and consent first, then tracking,
 * notifications, Firebase with the remote configuration, the consent form and ads, and last the
 * scenes and the menu. LoadCo runs these steps one after the other, while the cover hides them. A
 * service that throws is logged by Try, and the waits for Firebase and ads have time limits, so
 * neither keeps the player from the menu. The consent form decides canRequestAds, without which
 * the ads are left out.
 */
#include "shell/startup/VellumoLoaderView.h"

#include "BrenvikFramework/network/NetworkManager.h"
#include "engine/base/Culture.h"
#include "engine/base/Platform.h"
#include "foundation/BuildSettings.h"
#include "foundation/Container.h"
#include "foundation/TextForm.h"
#include "foundation/ThreadUtil.h"
#include "foundation/Timers.h"
#include "foundation/User.h"
#include "services/FirebaseWrapper.h"
#include "services/ServiceSettings.h"
#include "services/SessionTracking.h"
#include "services/ads/AdMobInterstitial.h"
#include "services/ads/AdMobRewardedAd.h"
#include "services/ads/AdMobWrapper.h"
#include "services/ads/AdsManager.h"
#include "services/ads/UMPManager.h"
#include "services/reminders/LocalNotificationsManager.h"
#include "shell/gameview/VellumoLogstashTracking.h"
#include "shell/menu/GamesListPopupView.h"
#include "shell/menu/MainView.h"
#include "shell/menu/VellumoRateApp.h"
#include "shell/menu/VellumoRemoteConfig.h"
#include "shell/popups/PopupManager.h"
#include "shell/startup/SceneLoader.h"
#include "shell/startup/WelcomePopupView.h"

namespace {

// The longest that players wait for the services, in seconds.
constexpr float LONGEST_CONFIGURATION = 10, LONGEST_ADS = 12, LONGEST_ADS_CALLBACK = 2;

// Logs any exception and returns false, so that the app starts even if a service fails.
bool Try(const std::function<void()>& action) {
  // Catches only what the action throws while it runs, not what a callback it has passed on throws
  // later.
  try {
    action();
    return true;
  } catch (...) {
    Log::CurrentException();
    return false;
  }
}

void InitializeTracking() {
  auto log = PrefixedLogWithTimer::DoStartupProfiling("InitializeTracking");
  SharedTracking::Initialize(
      {[] { return std::make_unique<VellumoLogstashTracking>(); }, [] { return std::make_unique<SessionTracking>(); }});
}

void InitializeAdsManager() {
  // There are no ads between games until the player has been asked for a rating.
  AdMobInterstitial::loadingBlocked = RateApp::instance().askedCount == 0;
  // The ad units and the block are set before AdsManager is initialized, so that they are in place
  // when it begins.
  AdMobInterstitial::adUnitsByPlacement = {
      {AdPlacementKey::GAME_FINISHED, std::string(BuildSettings::INTERSTITIAL_AD_UNIT)}};
  AdMobRewardedAd::adUnitsByPlacement = {{AdPlacementKey::REWARD, std::string(BuildSettings::REWARDED_AD_UNIT)}};
  auto log = PrefixedLogWithTimer::DoStartupProfiling("AdsManager Initialize");
  log.Info(std::string("loadingBlocked:") + TextForm(AdMobInterstitial::loadingBlocked));
  AdsManager::instance().Initialize();
}

}  // namespace

void VellumoLoaderView::OnFirstFrame() {
  RegisterSingletons();
  Log::Initialize();
  LogTime("Start");
  FirebaseWrapper::instance().EarlyInitializeLog();
  NetworkManager::server = ServiceSettings::Get().frameworkServer;
  ThreadUtil::Initialize();
  ApplyLanguage();
  // Comes last, as LoadCo uses the singletons, the log and the language set up above.
  Start(LoadCo());
}

void VellumoLoaderView::RegisterSingletons() {
  Container& container = Container::instance();
  container.RegisterSingleton<User, VellumoUser>();
  container.RegisterSingleton<RateApp, VellumoRateApp>();
  container.RegisterSingleton<RemoteConfigBase, VellumoRemoteConfig>();
}

// Numbers are written as everywhere on the device, but on Turkish ones with a decimal point instead of a comma.
void VellumoLoaderView::ApplyLanguage() {
  const Culture& device = Culture::ForLocale(Platform::Get().Locale());
  Culture::SetCurrent(device.tag == "tr-TR" ? Culture::Invariant() : device);
}

Routine VellumoLoaderView::LoadCo() {
  co_await Until([] { return bool(SceneLoader::instance); });
  SceneLoader::instance->Initialize();
  LogTime("SceneLoader initialized");
  co_await InitializeBeforeConsentCo();

  User& user = User::instance();
  // Remembered now, because the answer to the welcome changes it and it is needed again for
  // tracking below.
  bool isFirstStart = !user.startConsentGiven();
  if (isFirstStart) {
    // The first frame only shows the cover, as that can be drawn sooner than the popup.
    co_await NextFrame();
    co_await OpenAndWaitForConsentPopupCo();
    user.AppInstalled();
  }
  // The system's question follows the welcome, so new players first read what the app asks of
  // them.
  co_await AdsManager::RequestTrackingAuthorizationCo();
  bool trackingAuthorized = AdsManager::instance().trackingAuthorized();
  LogTime(std::string("trackingAuthorized=") + TextForm(trackingAuthorized));

  Try(InitializeTracking);
  // The answer can be reported only here, as tracking is not started before the player has given
  // it.
  if (isFirstStart) SharedTracking::TrackStartConsent(user.targetedAds, trackingAuthorized);
  Try([] {
    LocalNotificationsManager::instance().AskForPermission();
    LogTime("LocalNotificationsManager asked for permission");
  });
  co_await InitializeFirebaseCo();
  LogTime("Firebase initialization ended");
  co_await ShowCMPIfRequiredCo();
  LogTime("UMP initialization ended");
  if (canRequestAds) {
    co_await InitializeAdsCo();
    LogTime("Ads initialization ended");
  } else {
    Log::Info("User did not consent to showing ads - Ads disabled!");
  }

  // The menu is loaded only after the services are ready or given up. Their limits add up to 10 +
  // 12 + 2 = 24 seconds, not counting the time taken by popups and forms.
  SceneLoader::instance->Load();
  co_await Until([] { return !SceneLoader::instance->isLoading(); });
  LogTime("Initial scenes loaded");
  co_await WaitForMainViewCo();
  LogTime("MainView ready");
  // If the cover is still rising after the welcome, it arrives before it falls.
  FadeOutCover();
}

Routine VellumoLoaderView::InitializeBeforeConsentCo() {
  auto timer = PrefixedLogWithTimer::DoStartupProfiling("InitializeBeforeConsentCo");
  // LoadCo opens the welcome right after this, which needs the popup manager.
  co_await Until([] { return bool(PopupManager::instance); });
  PopupManager::instance->Initialize();
}

Routine VellumoLoaderView::OpenAndWaitForConsentPopupCo() {
  return PopupManager::instance->OpenAndWaitForPopupCo<WelcomePopupView>(PopupManager::WaitFor::Gone);
}

// ---- Services ----

Routine VellumoLoaderView::InitializeFirebaseCo() {
  // Shared with the callback, which may come after the time limit, when this coroutine and its
  // locals are gone.
  auto failed = std::make_shared<bool>(false);
  bool isStarted = Try([failed] {
    FirebaseWrapper::instance().Initialize([failed](bool success) {
      *failed = !success;
      if (!success) return;
      // The configuration is started only once Firebase has succeeded, so the wait below watches
      // the configuration and not Firebase itself.
      RemoteConfigBase::instance().Initialize();
      ThreadUtil::StartCoroutine(RemoteConfigBase::TrackInitializationDelay());
    });
  });
  // After an exception the callback may never come, so the wait has to end at once.
  if (!isStarted) *failed = true;
  RemoteConfigBase& config = RemoteConfigBase::instance();
  // Ends at whichever comes first: failure, a ready configuration, a first attempt that is being
  // retried, or 10 seconds. A retry goes on behind the menu.
  bool isInTime = co_await UntilOrAfter(LONGEST_CONFIGURATION,
                                        [&] { return *failed || config.initialized() || config.retryingInitialize(); });
  LogTime(*failed                ? "Failed wating for Firebase/RemoteConfig"
          : !isInTime            ? "Firebase/RemoteConfig waiting timeout"
          : config.initialized() ? "Firebase/RemoteConfig ready"
                                 : "Firebase/RemoteConfig retrying - stop waiting");
}

Routine VellumoLoaderView::ShowCMPIfRequiredCo() {
  // Without the consent form, ads may be requested. With it, the answer replaces this value below.
  canRequestAds = true;
  if (!RemoteConfigBase::instance().showUMP) {
    LogTime("Consent canRequestAds because no showUMP");
    co_return;
  }
  LogTime("Showing UMP");
  co_await UMPManager::ShowOnStartCo();
  LogTime("UMP finished");
  canRequestAds = UMPManager::instance().CanRequestAds();
  LogTime(std::string("Consent canRequestAds: ") + TextForm(canRequestAds));
}

Routine VellumoLoaderView::InitializeAdsCo() {
  LogTime("Initialize AdMob");
  AdMobWrapper& ads = AdMobWrapper::instance();
  auto initialized = std::make_shared<bool>(false);
  // The outer function runs at once and may refer to locals. The inner one may run after this
  // coroutine has ended, so it holds its own share of the flag.
  bool isStarted = Try([&] {
    ads.Initialize([initialized] {
      LogTime("AdMob init ok, calling InitializeAdsManager");
      InitializeAdsManager();
      *initialized = true;
    });
  });
  if (isStarted) {
    co_await UntilOrAfter(LONGEST_ADS, [&ads] { return ads.initializeFinished() || ads.retryingInitialize(); });
  }
  // The network can be ready before its callback has run, and that callback sets up the ads
  // manager, so it gets up to 2 more seconds.
  if (ads.ready()) co_await UntilOrAfter(LONGEST_ADS_CALLBACK, [&] { return *initialized; });
  // Without an ad network there was nothing to wait for.
  if (!*initialized && AdNetwork::Get()) Log::Warning("LoaderView: AdMob not initialized in time!");
}

// ---- Menu ----

Routine VellumoLoaderView::WaitForMainViewCo() {
  // Both views have to exist before the main view is initialized. The cover is lowered only after
  // that.
  co_await Until([] { return MainView::instance && PopupManager::instance->GetPopupView<GamesListPopupView>(true); });
  MainView::instance->Initialize();
}
