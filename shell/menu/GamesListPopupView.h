#pragma once

#include "shell/match/GameInfo.h"
#include "shell/popups/PopupView.h"

// The list of games as a popup, which is open while the player chooses. The page itself remains visible behind later
// popups, but ignores taps.
class GamesListPopupView : public TalquinPopupView {
 public:
  Ref<CanvasGroup> page;

  // Called by the tiles.
  void StartGame(const GameInfo& gameInfo) { OpenGameDifficultyPopup(gameInfo); }
  void OpenGameDifficultyPopup(const GameInfo& gameInfo);
  void Share();
  void OpenSettings();
  // For games, which need the whole screen.
  void HidePage() { page->Object().SetActive(false); }

  void Open() override;
  void Close() override;
  // Escape does nothing here, as there is nothing to go back to.
  void ClosePressed() override {}
};
