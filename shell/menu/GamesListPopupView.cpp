/*
 * Opens and closes the list of games and handles what is tapped on it. Closing it only stops the
 * page from catching touches, while HidePage() makes it vanish, so Open() has to undo both. A
 * chosen game leads to the difficulty popup, which replaces all open popups.
 */
#include "shell/menu/GamesListPopupView.h"

#include <fmt/format.h>

#include "engine/base/Platform.h"
#include "foundation/BuildSettings.h"
#include "foundation/ThreadUtil.h"
#include "services/SharedTracking.h"
#include "shell/menu/GameDifficultyPopupView.h"
#include "shell/menu/MainView.h"
#include "shell/menu/MenuTexts.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/ToastPopupView.h"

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
  // Computers have no menu for sharing; an email to a friend comes closest.
  std::string letter = fmt::format("mailto:?subject=Vellumo&body={}", BuildSettings::WEB_PAGE);
  auto sayWhatIsMissing = [] { ToastPopupView::ShowToast(MenuTexts::NO_MAIL_PROGRAM); };
  // Failure can show at once in the return value or later through the callback, which hands the
  // toast to the main thread.
  if (!Platform::Get().OpenUrl(letter, [=] { ThreadUtil::RunOnMainThread(sayWhatIsMissing); })) sayWhatIsMissing();
}

void GamesListPopupView::OpenSettings() { MainView::instance->OpenSettings(); }
