#pragma once

#include "BrenvikFramework/StringaTradotta.h"
#include "foundation/views/WebViewHelper.h"
#include "shell/popups/PopupView.h"

// Shows the terms of use or the privacy policy.
class WebViewPopupView : public TalquinPopupView {
 public:
  Ref<Label> title;
  // Where the text stands.
  Ref<RectPlace> content;

  // To be called before it opens.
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
