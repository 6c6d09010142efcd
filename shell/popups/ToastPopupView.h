#pragma once

#include "BrenvikFramework/StringaTradotta.h"
#include "shell/popups/PopupView.h"

// Shows a sentence, and disappears automatically.
class ToastPopupView : public TalquinPopupView {
 public:
  Ref<Label> text;
  // In seconds; long enough to read two lines.
  float showDuration = 5;

  static void ShowToast(const std::string& message);
  static void ShowToast(const StringaTradotta& message) { ShowToast(message.GetStringaTradotta()); }

  bool onlyTells() const override { return true; }
  void Open() override;

 private:
  Routine CloseLaterCo();
};

void AddToastPopup(SceneObject& canvas);
