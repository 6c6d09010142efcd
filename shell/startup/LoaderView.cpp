/*
 * Takes the app from its first frame to the menu. OnFirstFrame registers the singletons, starts
 * logging and sets the language, then hands over to LoadCo, which runs over many frames. LoadCo
 * polls for the scene loader, the popup manager and the main view, so none of them has to exist
 * when it begins. The fade routines move the shared cover and keep isFading set meanwhile.
 */
#include "shell/startup/LoaderView.h"

#include "engine/app/App.h"
#include "engine/base/Culture.h"
#include "engine/base/Platform.h"
#include "foundation/ApplicationUtil.h"
#include "foundation/Container.h"
#include "foundation/ThreadUtil.h"
#include "foundation/Timers.h"
#include "foundation/User.h"
#include "shell/menu/GamesListPopupView.h"
#include "shell/menu/MainView.h"
#include "shell/menu/VellumoRateApp.h"
#include "shell/popups/PopupManager.h"
#include "shell/startup/SceneLoader.h"

namespace {

const PrefixedLog LOG("LoaderView");

}  // namespace

void LoaderView::OnCreate() { instance = this; }

void LoaderView::OnFirstFrame() {
  RegisterSingletons();
  Log::Initialize();
  LOG.Info("Start");
  ThreadUtil::Initialize();
  ApplyLanguage();
  Start(LoadCo());
}

void LoaderView::RegisterSingletons() {
  Container& container = Container::instance();
  container.RegisterSingleton<User, VellumoUser>();
  container.RegisterSingleton<RateApp, VellumoRateApp>();
}

// Numbers look as the device's language writes them. Turkish has letters of its own that would change stored keys.
void LoaderView::ApplyLanguage() {
  CultureInfoUtil::ApplyLanguage(Platform::Get().Locale());
  if (Culture::Current().tag == "tr-TR") Culture::SetCurrent(Culture::Invariant());
}

Routine LoaderView::LoadCo() {
  co_await Until([] { return bool(SceneLoader::instance) && bool(PopupManager::instance); });
  SceneLoader::instance->Initialize();
  LOG.Info("SceneLoader initialized");
  PopupManager::instance->Initialize();

  SceneLoader::instance->Load();
  // Load has queued its scenes before it returns, so this wait cannot end too early.
  co_await Until([] { return !SceneLoader::instance->isLoading(); });
  LOG.Info("Initial scenes loaded");
  co_await WaitForMainViewCo();
  LOG.Info("MainView ready");
  // Started directly and not through the queue, so IsFading() relies on isFading here.
  Start(FadeOutCoverCo());
}

Routine LoaderView::WaitForMainViewCo() {
  co_await Until([] { return MainView::instance && PopupManager::instance->GetPopupView<GamesListPopupView>(true); });
  MainView::instance->Initialize();
}

Routine LoaderView::FadeInCoverCo() {
  isFading = true;
  // The cover has to be active before it can rise. It stays so until FadeOutCoverCo has lowered
  // it.
  loaderCover->Object().SetActive(true);
  co_await loaderCover->RiseCo();
  isFading = false;
}

Routine LoaderView::FadeOutCoverCo() {
  isFading = true;
  co_await loaderCover->FallCo();
  loaderCover->Object().SetActive(false);
  isFading = false;
}
