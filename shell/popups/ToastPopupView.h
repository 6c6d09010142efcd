#pragma once

#include "BrenvikFramework/StringaTradotta.h"
#include "shell/popups/PopupView.h"

// Says one sentence and goes by itself.
class ToastPopupView : public TalquinPopupView {
 public:
  Ref<Label> text;
  // Two lines take that long to read.
  float showDuration = 5;

  static void ShowToast(const std::string& message);
  static void ShowToast(const StringaTradotta& message) { ShowToast(message.GetStringaTradotta()); }

  bool onlyTells() const override { return true; }
  void Open() override;

 private:
  Routine CloseLaterCo();
};

void AddToastPopup(SceneObject& canvas);
