/*
 * Decides at each trigger whether to ask the player for a rating, and remembers the counts between
 * runs. Trigger first rules out players who have answered or were asked often enough, then counts,
 * lets the derived class decide in ShouldAskNow, and saves.
 */
#include "foundation/RateApp.h"

#include <utility>

#include "engine/base/Math.h"
#include "foundation/Container.h"
#include "foundation/SessionInfo.h"

namespace {

// These names are part of the stored keys. After a change, players' earlier answers and counts
// would no longer be found.
constexpr std::string_view ASKED_COUNT_PREF = "askedCount";
constexpr std::string_view DISLIKED_PREF = "disliked";
constexpr std::string_view LAST_TRIGGER_IN_SESSION_PREF = "lastTriggerInSession";
constexpr std::string_view RATED_PREF = "rated";
constexpr std::string_view TRIGGERS_COUNT_PREF = "triggersCount";
constexpr std::string_view TRIGGERS_IN_SESSION_COUNT_PREF = "triggersInSessionCount";

}  // namespace

// Virtual calls in a constructor don't reach derived classes, so a derived Load doesn't run here.
RateApp::RateApp() : ModelBase("RateApp", std::nullopt) { RateApp::Load(); }

RateApp& RateApp::instance() { return Container::instance().GetInstance<RateApp>(); }

bool RateApp::Trigger() {
  if (rated || disliked) return false;
  if (maxRateCount() > 0 && askedCount >= maxRateCount()) return false;
  // If sessions are not tracked, it is unknown whether this is a good moment.
  if (!SessionInfo::instance) return false;

  CountUp(triggersCount);
  int session = SessionInfo::instance->sessionsCount();
  // Stores the current session and compares the previous one, so the first trigger of a session is
  // counted as 1.
  if (std::exchange(lastTriggerInSession, session) != session) triggersInSessionCount = 0;
  CountUp(triggersInSessionCount);
  // The rule sees counts that include this trigger, but not yet this request.
  bool asks = ShouldAskNow();
  if (asks) CountUp(askedCount);
  Save();
  return asks;
}

void RateApp::Load() {
  askedCount = GetPrefInt(ASKED_COUNT_PREF, 0);
  disliked = GetPrefBool(DISLIKED_PREF, false);
  lastTriggerInSession = GetPrefInt(LAST_TRIGGER_IN_SESSION_PREF, 0);
  rated = GetPrefBool(RATED_PREF, false);
  triggersCount = GetPrefInt(TRIGGERS_COUNT_PREF, 0);
  triggersInSessionCount = GetPrefInt(TRIGGERS_IN_SESSION_COUNT_PREF, 0);
}

void RateApp::Save() {
  SetPrefInt(ASKED_COUNT_PREF, askedCount);
  SetPrefBool(DISLIKED_PREF, disliked);
  SetPrefInt(LAST_TRIGGER_IN_SESSION_PREF, lastTriggerInSession);
  SetPrefBool(RATED_PREF, rated);
  SetPrefInt(TRIGGERS_COUNT_PREF, triggersCount);
  SetPrefInt(TRIGGERS_IN_SESSION_COUNT_PREF, triggersInSessionCount);
  // Flushes the store, so it has to come after the setters.
  ModelBase::Save();
}
