/*
 * Turns tracking events and logged errors into JSON texts and sends them to one metrics address.
 * Initialize subscribes to the events; a handler takes the common fields from GetFields, adds its
 * own and hands them to Track. That goes to the main thread, where PopulateFields adds details for
 * sampled users and the sender gets the text. Errors from the engine's log take the same way after
 * a check for repeats. Work for the main thread holds a weak reference, so it does nothing once
 * the tracking is gone.
 */
#include "services/SharedLogstashTracking.h"

#include <sys/utsname.h>

#include "foundation/BuildSettings.h"
#include "foundation/ThreadUtil.h"
#include "foundation/User.h"
#include "services/RemoteConfigBase.h"
#include "services/SessionTracking.h"

namespace {

// The metrics server expects these values for this app's events, on all systems.
constexpr std::string_view ENVIRONMENT = "live", SYSTEM = "Android";

std::string SystemVersion() {
  utsname system;
  return uname(&system) == 0 ? std::string(system.sysname) + " " + system.release : "";
}

// Unlike std::hash, this gives the same result in every run and on every device.
std::uint32_t Hash(std::string_view text) {
  std::uint32_t hash = 2166136261;
  // The unsigned char matters: where char is signed, bytes above 127 would be negative and give
  // another hash. The product wraps at 32 bits, which is well defined for unsigned numbers.
  for (unsigned char c : text) hash = (hash ^ c) * 16777619;
  return hash;
}

void SetAd(TrackingExtraInfo& fields, const TrackedAd& ad) {
  fields.Set("network", ad.network);
  fields.Set("ad_type", ad.adType);
  fields.Set("placement", ad.placement);
}

}  // namespace

SharedLogstashTracking::~SharedLogstashTracking() {
  // The handlers keep a plain pointer to this object, so they have to be removed before it goes.
  for (const auto& stop : unsubscribe) stop();
}

void SharedLogstashTracking::Initialize() {
  ListenToAds();
  Listen(SharedTracking::OnFirebaseInstallState, [this](const std::string& state, int initializeCount) {
    TrackingExtraInfo fields = GetFields("firebase_install_state");
    fields.Set("state", state);
    fields.Set("initialze_count", initializeCount);  // misspelt, but the server expects it
    Track(std::move(fields));
  });
  Listen(SharedTracking::OnNotificationClick, [this](const std::string& key) {
    TrackingExtraInfo fields = GetFields("notification_click");
    fields.Set("key", key);
    Track(std::move(fields));
  });
  Listen(SharedTracking::OnRating, [this](int stars) {
    TrackingExtraInfo fields = GetFields("rating");
    fields.Set("stars", stars);
    Track(std::move(fields));
  });
  Listen(SharedTracking::OnRemoteConfigDelay, [this](float delay) {
    TrackingExtraInfo fields = GetFields("remote_config_delay");
    fields.Set("delay", delay);
    Track(std::move(fields));
  });
  Listen(SharedTracking::OnStartConsent, [this](bool targetedAds, bool attAuthorized) {
    TrackingExtraInfo fields = GetFields("start_consent");
    // As numbers, the flags are sent as 1 and 0 instead of true and false.
    fields.Set("targeted_ads", int(targetedAds));
    fields.Set("att_authorized", int(attAuthorized));
    Track(std::move(fields));
  });
  Listen(SharedTracking::OnStartSession, [this] { Track(GetFields("start_session")); });
  Listen(SharedTracking::OnShare, [this] { Track(GetFields("share")); });
  Listen(SharedTracking::OnToastShow, [this](const std::string& gameId, const std::string& toastKey, int totalShows) {
    TrackingExtraInfo fields = GetFields("toast_show");
    fields.Set("level_name", gameId);
    fields.Set("toast_key", toastKey);
    fields.Set("total_shows", totalShows);
    Track(std::move(fields));
  });

  int subscription = EngineLog::Subscribe([this](const EngineLog::Entry& entry) { HandleEngineLog(entry); });
  unsubscribe.push_back([subscription] { EngineLog::Unsubscribe(subscription); });
}

void SharedLogstashTracking::ListenToAds() {
  // The handler keeps action as a pointer after this call has ended, so only texts that last, such
  // as literals, may be passed.
  auto listen = [this](Multicast<TrackedAd>& event, const char* action) {
    Listen(event, [this, action](const TrackedAd& ad) {
      TrackingExtraInfo fields = GetFields(action);
      SetAd(fields, ad);
      Track(std::move(fields));
    });
  };
  auto listenToError = [this](Multicast<TrackedAd, std::string>& event, const char* action) {
    Listen(event, [this, action](const TrackedAd& ad, const std::string& error) {
      TrackingExtraInfo fields = GetFields(action);
      SetAd(fields, ad);
      fields.Set("error", error);
      Track(std::move(fields));
    });
  };
  listenToError(SharedTracking::OnAdFailedToLoad, "ad_failed_to_load");
  listenToError(SharedTracking::OnAdFailedToShow, "ad_failed_to_show");
  listen(SharedTracking::OnAdImpression, "ad_impression");
  listen(SharedTracking::OnAdNotReady, "ad_not_ready");
  listen(SharedTracking::OnAdRequest, "ad_request");
  Listen(SharedTracking::OnAdLoaded, [this](const TrackedAd& ad, float timeSinceStartup, float loadDuration) {
    TrackingExtraInfo fields = GetFields("ad_loaded");
    SetAd(fields, ad);
    fields.Set("time_since_startup", timeSinceStartup);
    fields.Set("load_duration", loadDuration);
    Track(std::move(fields));
  });
  Listen(SharedTracking::OnAdOpenDelay, [this](const TrackedAd& ad, float delay) {
    TrackingExtraInfo fields = GetFields("ad_open_delay");
    SetAd(fields, ad);
    fields.Set("delay", delay);
    Track(std::move(fields));
  });
}

// ---- Errors ----

void SharedLogstashTracking::HandleEngineLog(const EngineLog::Entry& entry) {
  // Relies on the order of the types: those before Slowness are ignored.
  if (entry.type < EngineLog::Type::Slowness) return;
  ThreadUtil::RunOnMainThread([weak = std::weak_ptr(self), entry] {
    // IsNews is asked last, so an entry that is dropped for another reason does not count as
    // reported.
    auto alive = weak.lock();
    // An error while reporting an error is not reported, as that would never end.
    if (!alive || (*alive)->isReportingError || !(*alive)->errors.IsNews(entry.text)) return;
    SharedLogstashTracking& tracking = **alive;
    tracking.isReportingError = true;
    // Whatever is not an Exception goes out as an Error, including Slowness.
    TrackingExtraInfo fields = GetFields(entry.type == EngineLog::Type::Exception ? "Exception" : "Error");
    fields.Set("stack", entry.text + "\n" + entry.stackTrace);
    tracking.Track(std::move(fields));
    tracking.isReportingError = false;
  });
}

// ---- Sending ----

TrackingExtraInfo SharedLogstashTracking::GetFields(std::string_view action) {
  TrackingExtraInfo fields;
  fields.Set("action", action);
  fields.Set("env", ENVIRONMENT);
  fields.Set("os", SYSTEM);
  return fields;
}

void SharedLogstashTracking::Track(TrackingExtraInfo fields) {
  if (targetUrl.empty()) return;
  // The fields are completed on the main thread, so the configuration and the session time are
  // those of that moment. The lambda is mutable because it extends its own copy of the fields.
  ThreadUtil::RunOnMainThread([weak = std::weak_ptr(self), fields = std::move(fields)]() mutable {
    auto alive = weak.lock();
    if (!alive) return;
    (*alive)->PopulateFields(fields);
    (*alive)->sender.Send((*alive)->targetUrl, fields.ToString());
  });
}

void SharedLogstashTracking::PopulateFields(TrackingExtraInfo& fields) const {
  const RemoteConfigBase& config = RemoteConfigBase::instance();
  std::string user = User::instance().id();
  int sampling = config.trackingsLogstashSampling;
  // Picks about one user out of as many as sampling says, and the same ones for each event, as the
  // hash of a user does not change. With 5, a hash of 10 is taken, and one of 12, with the
  // remainder 2, is not. Values below 1 end here before the division, which must not get a 0. The
  // event is sent in either case, just without the fields below.
  if (sampling < 1 || Hash(user) % std::uint32_t(sampling) != 0) return;
  fields.Set("sampling", sampling);
  if (!config.testGroup.empty()) fields.Set("test_group", config.testGroup);
  fields.Set("os_v", SystemVersion());
  fields.Set("user", user);
  fields.Set("v", BuildSettings::APP_VERSION);
  // Null until a SessionTracking is initialised; the event then goes without these two fields.
  if (const SessionTracking* session = SessionTracking::instance) {
    fields.Set("sessions_count", session->sessionsCount());
    fields.Set("session_time", float(session->activeSecondsSinceStartup()));
  }
}
