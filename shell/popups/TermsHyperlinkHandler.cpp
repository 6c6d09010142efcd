/*
 * Turns the id of a tapped link into the page to show, and opens the web view popup with it.
 */
#include "shell/popups/TermsHyperlinkHandler.h"

#include "shell/popups/PopupManager.h"
#include "shell/popups/WebViewPopupView.h"

void TermsHyperlinkHandler::OnLinkIDClick(const std::string& linkId) {
  void (WebViewPopupView::*initialize)() = linkId == "t"   ? &WebViewPopupView::InitializeTerms
                                           : linkId == "p" ? &WebViewPopupView::InitializePrivacyPolicy
                                                           : nullptr;
  // Checked before OpenPopup, so an unknown id throws without opening a popup.
  if (!initialize) throw std::invalid_argument("unknown link-id: " + linkId);
  PopupManager::instance->OpenPopup<WebViewPopupView>([=](WebViewPopupView& popup) { (popup.*initialize)(); });
}
