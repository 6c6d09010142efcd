#pragma once

#include "engine/core/Routine.h"

// Decides when users are asked for their consent. The consent service decides what they are asked.
class UMPManager {
 public:
  static UMPManager& instance();

  // Whether the developers want the form to be shown.
  bool showUMP() const;
  // Whether the user can change the consent.
  bool privacyOptionsConfigureable() const;
  bool umpApplies() const { return showUMP() && privacyOptionsConfigureable(); }

  // For the start of the app. Ends when the user has answered, doesn't have to, or can't be asked.
  static Routine ShowOnStartCo();
  void ChangePrivacyOptions();
  // Also false if this can't be determined.
  bool CanRequestAds() const;
};
