/*
 * Fills the popup for one game and reacts to its buttons. UpdateGameInfo() has to run before the
 * popup is used, as the other methods rely on the game it stores. Play starts the game through
 * MainView, but shows the tutorial first if the player has not seen it. Every button checks
 * TakesAnswers() first, so only one of them can take effect.
 */
#include "shell/menu/GameDifficultyPopupView.h"

#include "engine/base/Math.h"
#include "foundation/Model.h"
#include "foundation/Statistics.h"
#include "shell/menu/MainView.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/StatisticsPopupView.h"
#include "shell/popups/TutorialPopupView.h"

namespace {

// Looks at the English text to decide whether there is any, but returns the translated one.
std::string TextOr(const StringaTradotta& text, const char* standIn) {
  return text.english.empty() ? standIn : text.GetStringaTradotta();
}

}  // namespace

void GameDifficultyPopupView::UpdateGameInfo(const GameInfo& newGameInfo) {
  gameInfo = newGameInfo;
  gameTitle->SetText(TextOr(gameInfo.title, "Untitled game"));
  gameDescription->SetText(TextOr(gameInfo.description, "No description yet"));
  gameIcon->picture = gameInfo.gameIcon();
  gameGraphicMask->color = gameInfo.gameColor;
  startingGame = false;
  // Must come before UpdateStatisticsButton(), which looks up the difficulty that the slider loads
  // here.
  difficultySlider->UpdateGameInfo(gameInfo);
  helpButton->Object().SetActive(gameInfo.hasTutorial());
  UpdateStatisticsButton();
}

bool GameDifficultyPopupView::HaveStatistics() const {
  return gameInfo.hasStatistics &&
         !Statistics::GetStatistics(gameInfo.id, difficultySlider->DifficultySelected()).empty();
}

void GameDifficultyPopupView::UpdateStatisticsButton() { statisticsButton->Object().SetActive(HaveStatistics()); }

void GameDifficultyPopupView::ShowTutorial(std::function<void()> onClose) const {
  int shows = TutorialShows();
  bool isFirst = shows == 0;
  Model model("tutorial");
  // Saved before the tutorial opens. The help button counts too, so after a look at the help, Play
  // starts the game directly.
  model.SetInt("numShows_" + gameInfo.id, CountUp(shows));
  model.Save();
  TutorialPopupView::Open(gameInfo, std::move(onClose), isFirst);
}

int GameDifficultyPopupView::TutorialShows() const { return Model("tutorial").GetInt("numShows_" + gameInfo.id); }

bool GameDifficultyPopupView::TakesAnswers() const {
  return !startingGame && PopupManager::instance->topmostPopupView() == this;
}

void GameDifficultyPopupView::OnPlayButtonClicked() {
  if (!TakesAnswers()) return;
  startingGame = true;
  // Holds copies, as it may only run once the tutorial is closed.
  auto start = [game = gameInfo, difficulty = difficultySlider->DifficultySelected()] {
    MainView::instance->StartGame(game, difficulty);
  };
  if (!gameInfo.hasTutorial() || TutorialShows() > 0) return start();
  // This popup closes while the tutorial hides it. Otherwise it would be visible again until the loading cover has
  // risen.
  ShowTutorial([this, start] {
    Close();
    start();
  });
}

void GameDifficultyPopupView::OnHelpButtonClicked() {
  if (TakesAnswers()) ShowTutorial(nullptr);
}

void GameDifficultyPopupView::OnStatisticsButtonClicked() {
  if (TakesAnswers()) StatisticsPopupView::Open(gameInfo, difficultySlider->DifficultySelected(), nullptr);
}

void GameDifficultyPopupView::ClosePressed() {
  if (!TakesAnswers()) return;
  TalquinPopupView::ClosePressed();
  // The list was closed when this popup opened, so it has to be opened again.
  MainView::instance->Home();
}
