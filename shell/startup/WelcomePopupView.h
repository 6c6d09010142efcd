#pragma once

#include <optional>

#include "shell/popups/PopupView.h"

// Welcomes new players, mentions the terms of the app, and asks whether ads may be based on their interests.
class WelcomePopupView : public TalquinPopupView {
 public:
  void AcceptPressed() { Close(true); }
  void RejectPressed() { Close(false); }

  void Open() override;
  // Saves the answer, if there is one, and that the player has seen the welcome.
  void Close(std::optional<bool> targetedAds);
  using TalquinPopupView::Close;
  // It can't be closed without an answer.
  void ClosePressed() override {}

 private:
  // Whether an answer was given. Another one is ignored, as a second finger may touch the other button.
  bool closing = false;
};

void AddWelcomePopup(SceneObject& canvas);
