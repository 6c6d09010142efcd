#include "shell/menu/MainView.h"

#include <fmt/format.h>

#include "BrenvikFramework/MusicManager.h"
#include "foundation/Enforce.h"
#include "foundation/RateApp.h"
#include "services/SharedTracking.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/menu/GamesListPopupView.h"
#include "shell/popups/PopupManager.h"
#include "shell/startup/LoaderView.h"

namespace {

constexpr const char* MUSIC = "Music/MainMenu";

}  // namespace

void MainView::OnCreate() { instance = this; }

void MainView::OnPause(bool paused) {
  if (SharedTracking::initialized()) SharedTracking::TrackApplicationPause(paused);
}

void MainView::Initialize() {
  *abSettings = std::make_shared<AbSettings>("MainView_global_ab", std::vector{3});
  Home();
}

void MainView::Home() {
  PopupManager::instance->OpenPopup<GamesListPopupView>();
  if (!MusicManager::Instance()->IsPlaying()) MusicManager::Instance()->Play(MUSIC, 1);
}

void MainView::GoHome() {
  Home();
  LoaderView::instance->FadeOutCover();
  MusicManager::Instance()->Play(MUSIC, 1);
}

void MainView::OpenSettings() { Log::Info("OpenSettings"); }

void MainView::StartGame(const GameInfo& gameInfo) { Start(StartGameCo(gameInfo, true, false)); }

Routine MainView::StartGameCo(GameInfo gameInfo, bool wentHome, bool justShowedInGameInterstitial) {
  if (wentHome) {
    // The cover may still be on its way down from the game before.
    co_await Until([] { return !LoaderView::instance->IsFading(); });
    co_await LoaderView::instance->FadeInCoverCo();
    MusicManager::Instance()->Stop(1.5f);
  }
  PopupManager::instance->CloseAllPopups();
  PopupManager::instance->GetPopupView<GamesListPopupView>()->HidePage();
  co_await VellumoGameView::instance()->StartGameCo(gameInfo, justShowedInGameInterstitial);
}

bool MainView::CheckIfWantToRateApp(bool triggerRateApp) { return triggerRateApp && RateApp::instance().Trigger(); }

Routine MainView::ReturnFromGameCo(bool triggerRateApp) {
  CheckIfWantToRateApp(triggerRateApp);
  GoHome();
  co_return;
}

Routine MainView::PlayAgainCo(GameBreak gameBreak) {
  const auto& [gameInfo, triggerRateApp, onlyEndIfNeeded, inGameAd, doTeardown, doIfContinuing] = gameBreak;
  if (onlyEndIfNeeded || doIfContinuing) {
    if (doIfContinuing) doIfContinuing();
    co_return;
  }
  co_await doTeardown(false);
  co_await StartGameCo(gameInfo, false, inGameAd);
}

Difficulty MainView::GetDefaultDifficultySetting() const {
  std::optional<int> variant = (*abSettings)->TryGetAbSetting(0);
  if (variant == 0) return Difficulty::Easy;
  if (variant && *variant > 2) Enforce::Fail(fmt::format("Unexpected abValue:{0}", *variant));
  return Difficulty::Medium;
}

void MainView::AddGlobalAbSettings(TrackingExtraInfo& inf) const {
  (*abSettings)->AddToExtraInf(inf, AbSettings::Scope::Global);
}
