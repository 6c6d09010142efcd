#pragma once

#include "shell/popups/LoaderView.h"

// Brings the app from its first frame to the menu.
class VellumoLoaderView : public TalquinLoaderView {
 public:
  void OnFirstFrame() override;

 private:
  static void RegisterSingletons();
  static void ApplyLanguage();
  Routine LoadCo();
  static Routine InitializeBeforeConsentCo();
  // Ends when the player has answered and the popup has gone.
  static Routine OpenAndWaitForConsentPopupCo();
  // These start the services, and end as soon as nobody need wait for them any longer.
  static Routine InitializeFirebaseCo();
  Routine ShowCMPIfRequiredCo();
  static Routine InitializeAdsCo();
  static Routine WaitForMainViewCo();

  bool canRequestAds = false;
};
