#pragma once

#include "shell/popups/LoaderView.h"

// Manages the start of the app, from its first frame to the menu.
class VellumoLoaderView : public TalquinLoaderView {
 public:
  void OnFirstFrame() override;

 private:
  static void RegisterSingletons();
  static void ApplyLanguage();
  Routine LoadCo();
  static Routine InitializeBeforeConsentCo();
  // Ends when the player has answered and the popup has disappeared.
  static Routine OpenAndWaitForConsentPopupCo();
  // These start the services, and end as soon as there is no need to wait for them any longer.
  static Routine InitializeFirebaseCo();
  Routine ShowCMPIfRequiredCo();
  static Routine InitializeAdsCo();
  static Routine WaitForMainViewCo();

  bool canRequestAds = false;
};
