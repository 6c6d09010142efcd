#include "shell/popups/WebViewPopupView.h"

#include "foundation/BuildSettings.h"
#include "shell/popups/PopupTexts.h"
#include "toolkit/look/PopupPanel.h"
#include "toolkit/look/ScrollViewAutoHide.h"

namespace {

constexpr float PAGE_HEIGHT = 1180;
constexpr float TEXT_TOP = 136;
// The titles are long in some languages, but must stay on one line.
constexpr TextStyle TITLE{.size = 56, .weight = FontWeight::Bold, .lineHeight = 64, .wraps = false, .smallest = 0.62f};

}  // namespace

void WebViewPopupView::InitializeTerms() { SetPage(BuildSettings::TERMS_PAGE, PopupTexts::TERMS); }

void WebViewPopupView::InitializePrivacyPolicy() { SetPage(BuildSettings::PRIVACY_PAGE, PopupTexts::PRIVACY_POLICY); }

void WebViewPopupView::SetPage(std::string_view address, const StringaTradotta& name) {
  url = address;
  title->SetText(name.GetStringaTradotta());
}

void WebViewPopupView::Open() {
  TalquinPopupView::Open();
  webViewHelper.OpenWebView(*content, url);
  if (auto* page = content->Object().GetInChildren<ScrollView>()) AddScrollBar(*page);
}

// The text is removed when the popup is no longer visible.
void WebViewPopupView::CloseFinished() {
  TalquinPopupView::CloseFinished();
  webViewHelper.Close();
}

void AddWebViewPopup(SceneObject& canvas) {
  auto [object, panel] = AddPopupPanel(canvas, "WebView", PAGE_HEIGHT);
  auto& popup = object.Add<WebViewPopupView>();
  popup.title = AddLabel(panel, "Title", InPanel(0, 44, {476, 64}), "", TITLE);
  // The scroll bar is in the panel's margin.
  float right = PANEL_MARGIN - WebViewHelper::BESIDE_TEXT;
  popup.content = PlaceOf(
      AddElement(panel, "Content", Filling({.left = PANEL_MARGIN, .top = TEXT_TOP, .right = right, .bottom = 48})));
  AddCloseButton(panel, popup);
}
