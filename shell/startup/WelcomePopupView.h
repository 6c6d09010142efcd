#pragma once

#include <optional>

#include "shell/popups/PopupView.h"

// Greets who starts the app for the first time, names its terms, and asks whether ads may be chosen by interests.
class WelcomePopupView : public TalquinPopupView {
 public:
  void AcceptPressed() { Close(true); }
  void RejectPressed() { Close(false); }

  void Open() override;
  // Remembers the answer, if there is one, and that the app may start from now on.
  void Close(std::optional<bool> targetedAds);
  using TalquinPopupView::Close;
  // Only an answer leads on.
  void ClosePressed() override {}

 private:
  // A second finger may touch the other button.
  bool closing = false;
};

void AddWelcomePopup(SceneObject& canvas);
