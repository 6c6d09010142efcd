/*
 * Divides the use of the app into sessions, based on the pauses that SharedTracking reports, and
 * stores the counts. Initialize loads the old state and then acts as if the player had returned,
 * so a start and a return share the path through Resume. A short absence moves the start of the
 * session forward; a long one, or an end that is not known, begins a new session. OnAppPause saves
 * after both directions, so the state outlasts the end of the app.
 */
#include "services/SessionTracking.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/base/Math.h"
#include "foundation/Log.h"
#include "foundation/TextForm.h"

using namespace std::chrono;

namespace {

constexpr seconds LONGEST_BREAK{300};

constexpr std::string_view SESSION_STARTED_AT_PREF = "sessionStartedAt";
constexpr std::string_view SESSION_ENDED_AT_PREF = "sessionEndeddAt";  // misspelt, but stored like this on all devices
constexpr std::string_view ACTIVE_DAYS_IN_A_ROW_PREF = "activeDaysInARow";
constexpr std::string_view TOTAL_DAYS_ACTIVE_PREF = "totalDaysActive";
constexpr std::string_view SESSIONS_COUNT_PREF = "sessionsCount";

}  // namespace

SessionTracking::~SessionTracking() {
  // An object that Initialize has refused, or that was never initialised, must not remove the
  // entry of the registered one.
  if (instance != this) return;
  SharedTracking::OnAppPause.Remove(subscription);
  instance = nullptr;
  SessionInfo::instance = nullptr;
}

void SessionTracking::Initialize() {
  if (instance) throw std::logic_error("Cannot have more than 1 instance!");
  instance = this;
  SessionInfo::instance = this;
  Load();
  subscription = SharedTracking::OnAppPause.Add([](bool paused) { instance->OnAppPause(paused); });
  OnAppPause(false);
}

void SessionTracking::Load() {
  daysInARow = GetPrefInt(ACTIVE_DAYS_IN_A_ROW_PREF, 0);
  sessionEndedAt = GetPrefDateTime(SESSION_ENDED_AT_PREF, NEVER);
  startedAt = GetPrefDateTime(SESSION_STARTED_AT_PREF, NEVER);
  daysActive = GetPrefInt(TOTAL_DAYS_ACTIVE_PREF, 0);
  sessions = GetPrefInt(SESSIONS_COUNT_PREF, 0);
}

void SessionTracking::Save() {
  SetPrefInt(ACTIVE_DAYS_IN_A_ROW_PREF, daysInARow);
  SetPrefDateTime(SESSION_ENDED_AT_PREF, sessionEndedAt);
  SetPrefDateTime(SESSION_STARTED_AT_PREF, startedAt);
  SetPrefInt(TOTAL_DAYS_ACTIVE_PREF, daysActive);
  SetPrefInt(SESSIONS_COUNT_PREF, sessions);
  ModelBase::Save();
}

double SessionTracking::activeSecondsSinceStartup() const { return Clock::Get().RealTime() - pausedSeconds; }

int SessionTracking::sessionLength() const { return int((Clock::Get().UtcNow() - startedAt).count()); }

void SessionTracking::OnAppPause(bool paused) {
  Log::Info("SessionTracking: TrackApplicationPause: " + TextForm(paused));
  paused ? Pause() : Resume();
  Save();
}

void SessionTracking::Pause() {
  Log::Info("SessionTracking: Session length [s]: " + std::to_string(sessionLength()));
  sessionEndedAt = Clock::Get().UtcNow();
  // The UTC time above is stored and bridges a restart, while this one only measures pauses within
  // the current run.
  pausedAtRealtimeSinceStartup = Clock::Get().RealTime();
}

void SessionTracking::Resume() {
  if (pausedAtRealtimeSinceStartup) {
    double pausedFor = Clock::Get().RealTime() - *pausedAtRealtimeSinceStartup;
    pausedSeconds += pausedFor;
    pausedAtRealtimeSinceStartup.reset();
    Log::Info(fmt::format("SessionTracking: Paused for [s]: {:.2f}", pausedFor));
  }
  // This is also the case after a run that ended without a pause, as each return sets the stored
  // end back to NEVER.
  if (sessionEndedAt == NEVER) {
    Log::Info("SessionTracking: Starting first session after install.");
    HandleSessionStart();
    return;
  }
  seconds absence = Clock::Get().UtcNow() - std::exchange(sessionEndedAt, NEVER);
  if (absence < LONGEST_BREAK) {
    Log::Info("SessionTracking: Resuming session with pause of [s]: " + std::to_string(absence.count()));
    // Takes the absence out of the length: a session of 10 seconds that is left for 299 still has
    // 10 afterwards.
    startedAt += absence;
  } else {
    Log::Info("SessionTracking: Starting new session after abscence.");
    HandleSessionStart();
  }
}

void SessionTracking::HandleSessionStart() {
  const Clock& clock = Clock::Get();
  CountUp(sessions);
  // Compares calendar days, so from 23:50 to 00:10 is 1. This needs the old startedAt, which is
  // replaced only below. On the same day the counts of days stay; after a gap the row begins again
  // at 1.
  daysSinceLast = int((floor<days>(clock.LocalNow()) - floor<days>(clock.ToLocal(startedAt))).count());
  if (daysSinceLast > 0) {
    CountUp(daysActive);
    if (daysSinceLast > 1) daysInARow = 0;
    CountUp(daysInARow);
  }
  startedAt = clock.UtcNow();
  SharedTracking::TrackStartSession();
}
