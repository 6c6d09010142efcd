#include "shell/menu/GamesListPopupView.h"

#include <fmt/format.h>

#include "engine/base/Platform.h"
#include "foundation/BuildSettings.h"
#include "services/SharedTracking.h"
#include "shell/menu/GameDifficultyPopupView.h"
#include "shell/menu/MainView.h"
#include "shell/popups/PopupManager.h"

void GamesListPopupView::Open() {
  TalquinPopupView::Open();
  page->Object().SetActive(true);
  page->catchesTouches = true;
}

void GamesListPopupView::Close() {
  page->catchesTouches = false;
  TalquinPopupView::Close();
}

void GamesListPopupView::OpenGameDifficultyPopup(const GameInfo& gameInfo) {
  PopupManager::instance->CloseAllPopups();
  PopupManager::instance->OpenPopup<GameDifficultyPopupView>(
      [&](GameDifficultyPopupView& popup) { popup.UpdateGameInfo(gameInfo); });
}

void GamesListPopupView::Share() {
  SharedTracking::TrackShare();
  // A computer has no share sheet; a letter to a friend comes closest.
  Platform::Get().OpenUrl(fmt::format("mailto:?subject=Vellumo&body={}", BuildSettings::WEB_PAGE));
}

void GamesListPopupView::OpenSettings() { MainView::instance->OpenSettings(); }
