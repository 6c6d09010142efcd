#pragma once

#include "foundation/ModelBase.h"

// Counts the good moments to ask for a rating in the store, and decides with the app's own rule when to ask.
class RateApp : public ModelBase {
 public:
  RateApp();
  static RateApp& instance();

  int askedCount = 0;
  // The player has answered, one way or the other, and is never asked again.
  bool disliked = false;
  bool rated = false;
  // The session of the latest trigger, all triggers, and those in that session.
  int lastTriggerInSession = 0;
  int triggersCount = 0;
  int triggersInSessionCount = 0;

  // How often the question may be asked; 0 is without limit.
  virtual int maxRateCount() const { return 3; }
  virtual bool ShouldAskNow() = 0;
  // Called at every good moment. True when the question is to be asked now.
  virtual bool Trigger();

  void Load() override;
  void Save() override;
};
