/*
 * Leads the player between the list of games, a running game, ads and the question for a rating.
 * The steps are coroutines that wait for the loading cover, an ad or an answer. After a game,
 * either ReturnFromGameCo() or PlayAgainCo() decides between the question and an ad, and then goes
 * home or starts the next game. isStartingGame, shownAnyAd and the time of the last ad connect
 * these steps.
 */
#include "shell/menu/MainView.h"

#include <fmt/format.h>

#include "BrenvikFramework/MusicManager.h"
#include "engine/app/App.h"
#include "engine/app/DeviceInfo.h"
#include "foundation/Enforce.h"
#include "foundation/RateApp.h"
#include "services/SharedTracking.h"
#include "services/ads/AdsManager.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/menu/GamesListPopupView.h"
#include "shell/menu/SettingsPopupView.h"
#include "shell/menu/VellumoRemoteConfig.h"
#include "shell/popups/LoaderView.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/RateAppPopupView.h"

namespace {

constexpr const char* MUSIC = "Music/MainMenu";

// In seconds: before the first ad of a run, between two ads, and for ads that interrupt a game. The remote
// configuration can replace the last two.
constexpr int FIRST_AD_DELAY = 30, AD_INTERVAL = 90, IN_GAME_AD_INTERVAL = 600;
// How many seconds the notice about an ad is shown before the ad.
constexpr float AD_BREAK_NOTICE = 1.5f;

// Ends when the player has answered or postponed the question.
Routine AskForRatingCo() {
  return PopupManager::instance->OpenAndWaitForPopupCo<RateAppPopupView>(PopupManager::WaitFor::Dismissed);
}

}  // namespace

void MainView::OnCreate() { instance = this; }

void MainView::OnPause(bool paused) {
  if (SharedTracking::initialized()) SharedTracking::TrackApplicationPause(paused);
}

void MainView::Initialize() {
  Log::Info("Build flags: RELEASE_BUILD, ");
  Log::Info("Device info: " + DeviceInfo(App::Current()->GetWindow()));
  *abSettings = std::make_shared<AbSettings>("MainView_global_ab", std::vector{3});
  Home();
}

void MainView::PrefetchHome() const {
  PrefetchPictures(PopupManager::instance->GetPopupView<GamesListPopupView>()->page->Object());
}

void MainView::Home() {
  PopupManager::instance->OpenPopup<GamesListPopupView>();
  // Leaves music alone that is already playing, as Home() also runs when the player merely comes
  // back from a popup.
  if (!MusicManager::Instance()->IsPlaying()) MusicManager::Instance()->Play(MUSIC, 1);
}

void MainView::GoHome() {
  Home();
  LoaderView::instance->FadeOutCover();
  MusicManager::Instance()->Play(MUSIC, 1);
}

void MainView::OpenSettings() {
  Log::Info("OpenSettings");
  PopupManager::instance->OpenPopup<SettingsPopupView>();
}

void MainView::StartGame(const GameInfo& gameInfo, Difficulty difficulty) {
  // The flag covers the time until the cover hides the menu. After that, HasGame() has to tell
  // that a game is there.
  if (isStartingGame || VellumoGameView::instance()->HasGame()) {
    return Log::Warning("Another game is there already, so not starting " + gameInfo.id);
  }
  isStartingGame = true;
  // Begins before the cover rises, to make use of that time.
  VellumoGameView::PrefetchGame(gameInfo.id);
  Start(StartGameCo(gameInfo, difficulty, Cover::Rises));
}

// Takes the game by value, as the coroutine goes on after its caller's reference may have ended.
Routine MainView::StartGameCo(GameInfo gameInfo, Difficulty difficulty, Cover cover,
                              bool justShowedInGameInterstitial) {
  if (cover == Cover::Rises) {
    // The cover may still be falling after the previous game.
    co_await Until([] { return !LoaderView::instance->IsFading(); });
    co_await LoaderView::instance->FadeInCoverCo();
    MusicManager::Instance()->Stop(1.5f);
  }
  // The menu may only disappear now that the cover hides it.
  PopupManager::instance->CloseAllPopups();
  PopupManager::instance->GetPopupView<GamesListPopupView>()->HidePage();
  isStartingGame = false;
  co_await VellumoGameView::instance()->StartGameCo(gameInfo, difficulty, justShowedInGameInterstitial);
}

bool MainView::CheckIfWantToRateApp(bool triggerRateApp) { return triggerRateApp && RateApp::instance().Trigger(); }

Routine MainView::ReturnFromGameCo(bool triggerRateApp) {
  bool showRateApp = CheckIfWantToRateApp(triggerRateApp);
  // The question takes the place of the ad, so a player never gets both after one game.
  if (!showRateApp) co_await ShowAdCoroutine();
  GoHome();
  if (showRateApp) co_await AskForRatingCo();
}

// Starts the same game again, or lets it continue after a break. An ad or the question requires
// the old game to be torn down first. Afterwards didTeardown tells which way was taken: if it is
// set, a new game starts, otherwise doIfContinuing is called if there is one.
Routine MainView::PlayAgainCo(GameBreak gameBreak) {
  PrefixedLog("PlayAgainCo()")
      .Info(fmt::format("game:{}, triggerRateApp:{}, onlyEndIfNeeded:{}, doingInGameInterstitial:{}",
                        gameBreak.gameInfo.id, gameBreak.triggerRateApp, gameBreak.onlyEndIfNeeded,
                        gameBreak.doingInGameInterstitial));
  // A game that is merely interrupted for an ad never leads to the question.
  bool showRateApp = !gameBreak.doingInGameInterstitial && CheckIfWantToRateApp(gameBreak.triggerRateApp);
  if (showRateApp) {
    co_await gameBreak.TearDown(Cover::Rises);
  } else {
    // ShowAdCoroutine() calls this only if it is really going to show an ad. The reference to
    // gameBreak remains valid, as this coroutine waits for the other one.
    std::function<Routine()> tearDown = [&] { return gameBreak.TearDown(Cover::Rises); };
    co_await ShowAdCoroutine(tearDown, gameBreak.doingInGameInterstitial);
  }
  bool wentHome = gameBreak.didTeardown;
  if (wentHome) {
    // Makes StartGame() refuse other games until StartGameCo() clears the flag.
    isStartingGame = true;
    GoHome();
    // The list is visible for a moment, but the next game is already decided.
    PopupManager::instance->GetPopupView<GamesListPopupView>()->page->catchesTouches = false;
  } else if (!gameBreak.onlyEndIfNeeded && !gameBreak.doIfContinuing) {
    // There was neither an ad nor a question, so the cover can stay down and the menu isn't shown
    // in between.
    co_await gameBreak.TearDown(Cover::StaysDown);
  }
  if (showRateApp) co_await AskForRatingCo();

  // Checked again rather than using wentHome, as the teardown without a cover may have happened
  // since.
  if (gameBreak.didTeardown) {
    Routine start = StartGameCo(gameBreak.gameInfo, VellumoGameView::instance()->difficulty,
                                wentHome ? Cover::Rises : Cover::StaysDown, gameBreak.doingInGameInterstitial);
    co_await std::move(start);
  } else if (gameBreak.doIfContinuing) {
    gameBreak.doIfContinuing();
  }
}

// Zero or less means that an ad may be shown. With an interval of 90 seconds, a multiplier of 2
// and the last ad 30 seconds ago, the result is 45 - 30 = 15.
double MainView::SecondsUntilNextAd(bool doingInGameInterstitial) const {
  const auto& config = VellumoRemoteConfig::instance();
  // In whole seconds, but as a double, as the configuration may use a huge number for "never".
  auto orElse = [](double seconds, double otherwise) { return seconds < 1 ? otherwise : std::trunc(seconds); };
  double interval = orElse(config.adsInterstitialsInterval, AD_INTERVAL);
  // The wait before a run's first ad between games can't be configured.
  double wait = shownAnyAd ? interval : FIRST_AD_DELAY;
  if (doingInGameInterstitial) {
    wait = orElse(shownAnyAd ? config.adsInGameInterstitialsInterval : config.adsInGameInterstitialsInitialDelay,
                  IN_GAME_AD_INTERVAL);
  }
  interval = std::trunc(interval / GameFrame::adFrequencyMultiplier);
  wait = std::trunc(wait / GameFrame::adFrequencyMultiplier);
  double seconds = wait - double((Clock::Get().UtcNow() - adLastShownAt).count());
  // Ads that were watched for a reward also count.
  if (doingInGameInterstitial && rewardedAdLastShow) {
    // The later of the two times counts. If a rewarded ad was shown 40 seconds ago, at least 90 -
    // 40 = 50 seconds remain, even if the wait for ads in games is over.
    seconds = std::max(seconds, interval - rewardedAdLastShow->Seconds());
  }
  Enforce::LessThan(seconds, 2000, [&] {
    return fmt::format("Something funny with the next ad time calc - secondsUntilNextAd:{0}", seconds);
  });
  return seconds;
}

// Returns without calling `doTeardown` if no ad is due or ready, so the caller's game stays intact
// in that case.
Routine MainView::ShowAdCoroutine(std::function<Routine()> doTeardown, bool doingInGameInterstitial) {
  PrefixedLog log("ShowAdCoroutine(#ShouldShowAd #INTERSTITIAL)");
  // No ads until the player has been asked for a rating.
  if (RateApp::instance().askedCount == 0 || SecondsUntilNextAd(doingInGameInterstitial) > 0) co_return;
  // Has to be known before the teardown, or a game would be ended for an ad that can't be shown.
  if (!AdsManager::instance().IsInterstitialReady(AdPlacementKey::GAME_FINISHED)) {
    AdsManager::instance().TrackInterstitialNotReady(AdPlacementKey::GAME_FINISHED);
    co_return;
  }

  log.Info(doingInGameInterstitial ? "showing in-game interstitial ad" : "showing interstitial ad");
  if (doingInGameInterstitial) {
    // Stops the game while the notice is visible. The notice is therefore timed in real seconds,
    // and the old time scale returns before the teardown.
    float timeScale = std::exchange(Clock::Get().timeScale, 0);
    VellumoGameView::instance()->ShowAdBreakPopup();
    co_await RealSeconds(AD_BREAK_NOTICE);
    VellumoGameView::instance()->HideAdBreakPopup();
    Clock::Get().timeScale = timeScale;
  }
  if (doTeardown) {
    log.Info("need to do teardown first!");
    co_await doTeardown();
  }
  co_await ShowInterstitialCo();
  if (doingInGameInterstitial) log.Info("showing in-game interstitial ad done.");
}

Routine MainView::ShowInterstitialCo() {
  // Empty until the ad reports back, so that "no answer yet" differs from failure. It is shared
  // with the callback, which thus never writes to a variable that is gone.
  auto showSuccess = std::make_shared<std::optional<bool>>();
  AdsManager::instance().ShowInterstitial(AdPlacementKey::GAME_FINISHED,
                                          [showSuccess](bool success, const std::string&) { *showSuccess = success; });
  co_await Until([&] { return showSuccess->has_value(); });
  Log::Info(fmt::format("showSuccess:{}", **showSuccess));
  // Only an ad that was shown restarts the interval. After a failure, the next opportunity may try
  // again at once.
  if (**showSuccess) {
    adLastShownAt = Clock::Get().UtcNow();
    shownAnyAd = true;
  } else {
    // This is possible if another ad has started to load while the game was being unloaded.
    Log::Warning("Unable to show interstitial, even though we thought we could");
  }
}

// Variant 0 gives easy, while 1, 2 and a missing setting give medium. Anything above 2 is reported
// as an error. Initialize() must have run before, as it creates the settings.
Difficulty MainView::GetDefaultDifficultySetting() const {
  std::optional<int> variant = (*abSettings)->TryGetAbSetting(0);
  if (variant == 0) return Difficulty::Easy;
  if (variant && *variant > 2) Enforce::Fail(fmt::format("Unexpected abValue:{0}", *variant));
  return Difficulty::Medium;
}

// Like GetDefaultDifficultySetting(), this depends on the settings that Initialize() creates.
void MainView::AddGlobalAbSettings(TrackingExtraInfo& inf) const {
  (*abSettings)->AddToExtraInf(inf, AbSettings::Scope::Global);
}
