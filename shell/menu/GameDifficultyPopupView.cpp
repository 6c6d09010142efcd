#include "shell/menu/GameDifficultyPopupView.h"

#include "foundation/Model.h"
#include "foundation/Statistics.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/menu/MainView.h"
#include "shell/popups/StatisticsPopupView.h"

void GameDifficultyPopupView::UpdateGameInfo(const GameInfo& newGameInfo) {
  gameInfo = newGameInfo;
  gameTitle->SetText(gameInfo.title.GetStringaTradotta());
  gameDescription->SetText(gameInfo.description.GetStringaTradotta());
  gameIcon->picture = gameInfo.gameIcon();
  gameGraphicMask->color = gameInfo.gameColor;
  startingGame = false;
  difficultySlider->UpdateGameInfo(gameInfo);
  helpButton->Object().SetActive(gameInfo.instructions());
  UpdateStatisticsButton();
}

bool GameDifficultyPopupView::HaveStatistics() const {
  return gameInfo.hasStatistics &&
         !Statistics::GetStatistics(gameInfo.id, difficultySlider->DifficultySelected()).empty();
}

void GameDifficultyPopupView::UpdateStatisticsButton() { statisticsButton->Object().SetActive(HaveStatistics()); }

int GameDifficultyPopupView::CountTutorialShowing() const {
  Model model("tutorial");
  std::string key = "numShows_" + gameInfo.id;
  int shows = model.GetInt(key) + 1;
  model.SetInt(key, shows);
  model.Save();
  return shows;
}

void GameDifficultyPopupView::OnPlayButtonClicked() {
  if (std::exchange(startingGame, true)) return;
  VellumoGameView::instance()->difficulty = difficultySlider->DifficultySelected();
  MainView::instance->StartGame(gameInfo);
}

void GameDifficultyPopupView::OnHelpButtonClicked() { CountTutorialShowing(); }

void GameDifficultyPopupView::OnStatisticsButtonClicked() {
  StatisticsPopupView::Open(gameInfo, difficultySlider->DifficultySelected(), nullptr);
}

void GameDifficultyPopupView::ClosePressed() {
  TalquinPopupView::ClosePressed();
  MainView::instance->Home();
}
