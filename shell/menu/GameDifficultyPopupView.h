#pragma once

#include "shell/menu/GameDifficultySlider.h"
#include "shell/popups/PopupView.h"

// Shows a chosen game, lets the player set its difficulty, and starts it.
class GameDifficultyPopupView : public TalquinPopupView {
 public:
  Ref<Label> gameTitle, gameDescription;
  Ref<Image> gameIcon, gameGraphicMask;
  Ref<GameDifficultySlider> difficultySlider;
  Ref<BButton> helpButton, statisticsButton;

  void UpdateGameInfo(const GameInfo& newGameInfo);

  void OnPlayButtonClicked();
  void OnHelpButtonClicked();
  void OnStatisticsButtonClicked();
  void OnDifficultyChanged() { UpdateStatisticsButton(); }
  void ClosePressed() override;

 private:
  // False once a button has taken effect, as a second finger or Escape may follow.
  bool TakesAnswers() const;
  bool HaveStatistics() const;
  void UpdateStatisticsButton();
  void ShowTutorial(std::function<void()> onClose) const;
  // How often the game's tutorial was opened from this popup.
  int TutorialShows() const;

  GameInfo gameInfo;
  bool startingGame = false;
};

void AddGameDifficultyPopup(SceneObject& canvas);
