/*
 * Lifts the loader's cover when the popup opens, and stores the player's answer before the cover
 * returns and the popup closes.
 */
#include "shell/startup/WelcomePopupView.h"

#include "foundation/User.h"
#include "shell/popups/LoaderView.h"

void WelcomePopupView::Open() {
  TalquinPopupView::Open();
  closing = false;
  LoaderView::instance->FadeOutCover();
}

void WelcomePopupView::Close(std::optional<bool> targetedAds) {
  if (std::exchange(closing, true)) return;
  User& user = User::instance();
  user.startConsentGivenAt = Clock::Get().UtcNow();
  // Without an answer, the earlier choice stays.
  if (targetedAds) user.targetedAds = *targetedAds;
  user.Save();
  LoaderView::instance->FadeInCover();
  Close();
}
