#pragma once

#include "foundation/ModelBase.h"

// Counts good moments to ask for a rating in the store, and decides according to the app's own rule when to ask.
class RateApp : public ModelBase {
 public:
  RateApp();
  static RateApp& instance();

  int askedCount = 0;
  // If one of these is set, the player has answered, and is never asked again.
  bool disliked = false;
  bool rated = false;
  // The session of the last trigger, the number of all triggers, and the number in that session.
  int lastTriggerInSession = 0;
  int triggersCount = 0;
  int triggersInSessionCount = 0;

  // How often the player may be asked; 0 means no limit.
  virtual int maxRateCount() const { return 3; }
  virtual bool ShouldAskNow() = 0;
  // Call this at every good moment. Returns whether to ask now.
  virtual bool Trigger();

  void Load() override;
  void Save() override;
};
