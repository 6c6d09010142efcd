#pragma once

#include "BrenvikFramework/StringaTradotta.h"
#include "foundation/views/WebViewHelper.h"
#include "shell/popups/PopupView.h"

// Shows the terms of use or the privacy policy.
class WebViewPopupView : public TalquinPopupView {
 public:
  Ref<Label> title;
  // The area for the text.
  Ref<RectPlace> content;

  // Call one of these before it is opened.
  void InitializeTerms();
  void InitializePrivacyPolicy();

  void Open() override;
  void CloseFinished() override;

 private:
  void SetPage(std::string_view address, const StringaTradotta& name);

  std::string url;
  WebViewHelper webViewHelper;
};

void AddWebViewPopup(SceneObject& canvas);
