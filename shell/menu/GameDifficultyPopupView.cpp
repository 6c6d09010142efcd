#include "shell/menu/GameDifficultyPopupView.h"

#include "foundation/Model.h"
#include "foundation/Statistics.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/menu/MainView.h"
#include "shell/popups/StatisticsPopupView.h"
#include "shell/popups/TutorialPopupView.h"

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

void GameDifficultyPopupView::ShowTutorial(std::function<void()> onClose) const {
  int shows = TutorialShows();
  Model model("tutorial");
  model.SetInt("numShows_" + gameInfo.id, shows + 1);
  model.Save();
  TutorialPopupView::Open(gameInfo, std::move(onClose), shows == 0);
}

int GameDifficultyPopupView::TutorialShows() const { return Model("tutorial").GetInt("numShows_" + gameInfo.id); }

void GameDifficultyPopupView::OnPlayButtonClicked() {
  if (std::exchange(startingGame, true)) return;
  VellumoGameView::instance()->difficulty = difficultySlider->DifficultySelected();
  auto start = [game = gameInfo] { MainView::instance->StartGame(game); };
  gameInfo.instructions() && TutorialShows() == 0 ? ShowTutorial(start) : start();
}

void GameDifficultyPopupView::OnHelpButtonClicked() { ShowTutorial(nullptr); }

void GameDifficultyPopupView::OnStatisticsButtonClicked() {
  StatisticsPopupView::Open(gameInfo, difficultySlider->DifficultySelected(), nullptr);
}

void GameDifficultyPopupView::ClosePressed() {
  TalquinPopupView::ClosePressed();
  MainView::instance->Home();
}
