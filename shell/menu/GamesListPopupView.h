#pragma once

#include "shell/match/GameInfo.h"
#include "shell/popups/PopupView.h"

// The list of games as a popup: open while the player chooses. The page itself is still seen behind the popups that
// follow it, but takes no more taps.
class GamesListPopupView : public TalquinPopupView {
 public:
  Ref<CanvasGroup> page;

  // The tiles call it.
  void StartGame(const GameInfo& gameInfo) { OpenGameDifficultyPopup(gameInfo); }
  void OpenGameDifficultyPopup(const GameInfo& gameInfo);
  void Share();
  void OpenSettings();
  // For a game that takes the whole screen.
  void HidePage() { page->Object().SetActive(false); }

  void Open() override;
  void Close() override;
  // There is nothing behind the list that Escape could lead to.
  void ClosePressed() override {}
};
