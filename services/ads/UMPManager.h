#pragma once

#include "engine/core/Routine.h"

// When the user is asked for his consent. What he is asked is the consent service's matter.
class UMPManager {
 public:
  static UMPManager& instance();

  // The makers want the form to be shown.
  bool showUMP() const;
  // The user can change what he has agreed to.
  bool privacyOptionsConfigureable() const;
  bool umpApplies() const { return showUMP() && privacyOptionsConfigureable(); }

  // At the start of the app: ends when the user has answered, or need not.
  static Routine ShowOnStartCo();
  void ChangePrivacyOptions();
  // False also when that can't be found out.
  bool CanRequestAds() const;
};
