/*
 * Builds the menu scene in the order in which its parts need each other: the menu object and the
 * managers first, then the page of games, then the frame, which is given the menu, and last the
 * popups on a canvas of their own. The page and the list popup are linked in both directions, so
 * both have to exist by then. Every popup ends up inactive.
 */
#include "shell/menu/MenuScene.h"
#include "services/reminders/NotificationsView.h"

#include "engine/ui/Canvas.h"
#include "shell/gameview/GameFrameScene.h"
#include "shell/menu/GameDifficultyPopupView.h"
#include "shell/menu/GamesListPopupView.h"
#include "shell/menu/GamesPage.h"
#include "shell/menu/MainView.h"
#include "shell/menu/SettingsManager.h"
#include "shell/menu/SettingsPopupView.h"
#include "shell/popups/HouseAdPopupView.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/RateAppPopupView.h"
#include "shell/popups/StatisticsPopupView.h"
#include "shell/popups/ToastPopupView.h"
#include "shell/popups/TutorialPopupView.h"

void BuildMenuScene(SceneObject& scene) {
  auto& menu = scene.AddChild("Menu").Add<MainView>();
  scene.AddChild("Settings").Add<SettingsManager>();
  scene.AddChild("Reminders").Add<TalquinNotificationsView>();
  SceneObject& canvas = AddCanvas(menu.Object(), "Canvas").Object();
  GamesPage& page = AddGamesPage(canvas);
  BuildGameFrame(scene, menu);

  // These are passed to the popup manager.
  SceneObject& popups = AddCanvas(scene, "Popups").Object();
  popups.Add<PopupsContainer>();
  auto& list = AddElement(popups, "GamesList", Filling()).Add<GamesListPopupView>();
  list.page = canvas.Add<CanvasGroup>();
  page.popup = list;
  // A new popup belongs above the loop, which reaches only the children that exist by then.
  AddGameDifficultyPopup(popups);
  AddSettingsPopup(popups);
  AddStatisticsPopup(popups);
  AddTutorialPopup(popups);
  AddRateAppPopup(popups);
  AddHouseAdPopup(popups);
  AddToastPopup(popups);
  // Otherwise the popups would be visible until the popup manager has them.
  for (const auto& popup : popups.Children()) popup->SetActive(false);
}
