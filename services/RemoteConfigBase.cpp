/*
 * Fetches the remote values and keeps the last ones in the preferences for the next start.
 * Initialize waits for FirebaseWrapper, whose callback starts FetchAll; that coroutine fetches
 * with retries, activates the result, lets RetrieveValues copy it into the fields, and saves them.
 * The state machine records each step, and initialized() and the waiting coroutines read it.
 * Values pass through the GetConfigValue overloads, where a missing or unfit one leaves its field
 * alone, so the value of the last run stays in use.
 */
#include "services/RemoteConfigBase.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>
#include <regex>
#include <stdexcept>

#include "engine/base/Culture.h"
#include "engine/base/Text.h"
#include "foundation/ApplicationUtil.h"
#include "foundation/BuildSettings.h"
#include "foundation/Container.h"
#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"
#include "foundation/User.h"
#include "foundation/Waiting.h"
#include "services/Answer.h"
#include "services/FirebaseWrapper.h"
#include "services/RemoteConfigService.h"
#include "services/SharedTracking.h"

namespace {

constexpr float RETRY_SECONDS = 30, PENDING_SECONDS = 3;
constexpr float LONGEST_TRACKED_DELAY = 60;
// In bytes. The name of the group is sent with the events, so it must stay short.
constexpr std::size_t LONGEST_TEST_GROUP = 100;

constexpr std::string_view ADS_BANNERS_INTERVAL_PREF = "adsBannersInterval";
constexpr std::string_view ADS_INTERSTITIALS_INTERVAL_PREF = "adsInterstitialsInterval";
constexpr std::string_view ADS_MIN_FREE_RAM_PREF = "adsMinFreeRam";
constexpr std::string_view EXPIRED_VERSIONS_PREF = "expiredVersions";
constexpr std::string_view PING_URL_PREF = "pingUrl";
constexpr std::string_view SHOW_UMP_PREF = "showUMP";
constexpr std::string_view TEST_GROUP_PREF = "testGroup";
constexpr std::string_view TRACKINGS_LOGSTASH_SAMPLING_PREF = "trackingsLogstashSampling";
// The remote value, which contains a number for each version of the app.
constexpr std::string_view TRACKINGS_LOGSTASH_SAMPLINGS = "trackingsLogstashSamplings";

// Only builds the exception. The callers throw it inside a callback of GetConfigValue, which logs
// it. The text is cut to 100 bytes, as a wrong value can be long.
std::invalid_argument DoesNotFit(std::string_view key, const std::string& text) {
  return std::invalid_argument("The remote value of " + std::string(key) + " does not fit: " + text.substr(0, 100));
}

}  // namespace

RemoteConfigBase& RemoteConfigBase::instance() { return Container::instance().GetInstance<RemoteConfigBase>(); }

// ---- What is kept ----

void RemoteConfigBase::Load() {
  // These defaults count until values have been saved for the first time. They match the initial
  // values of the fields in the header.
  adsBannersInterval = GetPrefInt(ADS_BANNERS_INTERVAL_PREF, 0);
  adsInterstitialsInterval = GetPrefInt(ADS_INTERSTITIALS_INTERVAL_PREF, 0);
  adsMinFreeRam = GetPrefInt(ADS_MIN_FREE_RAM_PREF, 32);
  expiredVersions = GetPrefString(EXPIRED_VERSIONS_PREF, "");
  pingUrl = GetPrefString(PING_URL_PREF, "");
  showUMP = GetPrefBool(SHOW_UMP_PREF, false);
  testGroup = GetPrefString(TEST_GROUP_PREF, "");
  trackingsLogstashSampling = GetPrefInt(TRACKINGS_LOGSTASH_SAMPLING_PREF, 1);
}

void RemoteConfigBase::Save() {
  SetPrefInt(ADS_BANNERS_INTERVAL_PREF, adsBannersInterval);
  SetPrefInt(ADS_INTERSTITIALS_INTERVAL_PREF, adsInterstitialsInterval);
  SetPrefInt(ADS_MIN_FREE_RAM_PREF, adsMinFreeRam);
  SetPrefString(EXPIRED_VERSIONS_PREF, expiredVersions);
  SetPrefString(PING_URL_PREF, pingUrl);
  SetPrefBool(SHOW_UMP_PREF, showUMP);
  SetPrefString(TEST_GROUP_PREF, testGroup);
  SetPrefInt(TRACKINGS_LOGSTASH_SAMPLING_PREF, trackingsLogstashSampling);
  ModelBase::Save();
}

// ---- Start ----

void RemoteConfigBase::Initialize() {
  // A second call only logs an error and leaves the start that is already under way alone.
  if (stateMachine.state() != State::Blank) return Log::Error("Initialize already started!");
  stateMachine.Transition(State::Blank, State::WaitForFirebase);
  initializeStartedAt = Clock::Get().RealTime();
  // The field is read whenever the address is needed, so a value that arrives later takes effect
  // without setting this function again.
  ApplicationUtil::pingUrl = [] { return instance().pingUrl; };
  FirebaseWrapper::instance().Initialize([](bool success) { instance().OnFirebaseReady(success); });
}

void RemoteConfigBase::OnFirebaseReady(bool success) {
  if (!success) {
    // Failed is a final state: nothing is fetched in this run, and the fields keep what Load has
    // read.
    stateMachine.Transition(State::WaitForFirebase, State::Failed);
    return Log::Error("Cannot initialize RemoteConfig - Firebase not available!");
  }
  stateMachine.Transition(State::WaitForFirebase, State::SetDefaults);
  FirebaseWrapper::instance().app()->EnableCollection();
  SetUserProperty("first_app_version", User::instance().firstAppVersion());
  // The stored values of the last run are better than any defaults that could be set here.
  RemoteConfigService::Get().SetDefaults({});
  ThreadUtil::StartCoroutine(FetchAll());
}

Routine RemoteConfigBase::FetchAll() {
  RemoteConfigBase& self = instance();
  StateMachine<State>& stateMachine = self.stateMachine;
  // Everything else that waits for the analytics is called first.
  co_await NextFrame();
  stateMachine.Transition(State::SetDefaults, State::EnsureInit);
  try {
    RemoteConfigService::Get().EnsureInitialized();
  } catch (...) {
    // New values may still arrive.
    Log::CurrentException();
  }
  stateMachine.Transition(State::EnsureInit, State::Fetch);
  for (;;) {
    Answer<RemoteConfigService::Fetched> answer;
    RemoteConfigService::Get().Fetch(answer.Callback());
    co_await answer.Arrives();
    RemoteConfigService::Fetched fetched = *answer;
    // The request is still running, so its result is polled every 3 seconds with LastFetch instead
    // of starting another one with Fetch.
    while (fetched.result == RemoteConfigService::Result::Pending) {
      co_await RealSeconds(PENDING_SECONDS);
      fetched = RemoteConfigService::Get().LastFetch();
    }
    stateMachine.Transition(State::Fetch, State::CheckFetchResult);
    if (fetched.result == RemoteConfigService::Result::Success) break;
    // Another attempt would be pointless, so the routine ends here. The state never becomes
    // Initialized, and whoever waits for that runs into the timeout.
    if (fetched.result == RemoteConfigService::Result::Impossible) co_return;
    stateMachine.Transition(State::CheckFetchResult, State::FetchRetry);
    // The service can lengthen the pause but not shorten it: 120 seconds from the service mean
    // 120, while 0 or 10 mean 30.
    co_await RealSeconds(std::max(RETRY_SECONDS, fetched.retryAfterSeconds));
    stateMachine.Transition(State::FetchRetry, State::Fetch);
  }
  // Activate must come before RetrieveValues, because the service's Value may only show the
  // fetched values once they are activated.
  stateMachine.Transition(State::CheckFetchResult, State::Activate);
  Answer<bool> isActive;
  RemoteConfigService::Get().Activate([callback = isActive.Callback()] { callback(true); });
  co_await isActive.Arrives();
  stateMachine.Transition(State::Activate, State::RetrieveValues);
  self.RetrieveValues();
  self.Save();
  stateMachine.Transition(State::RetrieveValues, State::Initialized);
  // Counted from the call of Initialize, so it includes the wait for Firebase and all pauses
  // between attempts.
  self.initializationDelay = float(Clock::Get().RealTime() - self.initializeStartedAt);
}

// Returns normally after a timeout too, so the caller must check initialized() if it needs the new
// values.
Routine RemoteConfigBase::WaitForInitializedCo(float timeout) {
  co_await WaitUntilWithTimeout(timeout, [] { return instance().initialized(); });
  if (!instance().initialized()) {
    Log::Warning("RemoteConfigModel not initialized after " + Culture::Invariant().General(timeout) + "s");
  }
}

Routine RemoteConfigBase::TrackInitializationDelay() {
  // If the values take longer than this, no delay is reported at all, not even the limit.
  co_await WaitForInitializedCo(LONGEST_TRACKED_DELAY);
  if (instance().initialized()) SharedTracking::TrackRemoteConfigDelay(instance().initializationDelay);
}

// ---- Values ----

void RemoteConfigBase::RetrieveValues() {
  // Each call catches its own errors, so one unfit value doesn't keep the following ones from
  // being read.
  GetConfigValue(ADS_BANNERS_INTERVAL_PREF, adsBannersInterval);
  GetConfigValue(ADS_INTERSTITIALS_INTERVAL_PREF, adsInterstitialsInterval);
  GetConfigValue(ADS_MIN_FREE_RAM_PREF, adsMinFreeRam);
  // A negative value would remove the pause between two ads.
  adsBannersInterval = std::max(0, adsBannersInterval);
  adsInterstitialsInterval = std::max(0, adsInterstitialsInterval);
  GetConfigValue(EXPIRED_VERSIONS_PREF, expiredVersions);
  // The remote key differs from the stored one: the remote object covers all versions, and only
  // the number chosen for this version is kept in the preferences.
  GetConfigValue(TRACKINGS_LOGSTASH_SAMPLINGS, [this](const std::string& samplings) { TakeSampling(samplings); });
  GetConfigValue(PING_URL_PREF, pingUrl);
  GetConfigValue(SHOW_UMP_PREF, showUMP);
  GetConfigValue(TEST_GROUP_PREF, [this](const std::string& group) { TakeTestGroup(group); });
}

void RemoteConfigBase::TakeTestGroup(const std::string& group) {
  // Thrown before anything is changed, so the earlier group stays. A name of 100 bytes is
  // accepted, one of 101 is not.
  if (group.size() > LONGEST_TEST_GROUP) throw DoesNotFit(TEST_GROUP_PREF, group);
  testGroup = group;
  SetUserProperty("test_group", testGroup);
}

// `text` is a JSON object with a number for each version of the app, and "*" for all others.
void RemoteConfigBase::TakeSampling(const std::string& text) {
  // With `false` as the last argument, the parser returns a discarded value for broken JSON
  // instead of throwing. That is no object either, so the next line covers both cases.
  auto samplings = nlohmann::json::parse(text, nullptr, false);
  if (!samplings.is_object()) throw DoesNotFit(TRACKINGS_LOGSTASH_SAMPLINGS, text);
  auto sampling = samplings.find(std::string(BuildSettings::APP_VERSION));
  // With {"1.6.2": 10, "*": 100}, version 1.6.2 gets 10 and any other gets 100. Without the "*",
  // the others get 1, which replaces a number stored earlier.
  if (sampling == samplings.end()) sampling = samplings.find("*");
  if (sampling == samplings.end()) {
    trackingsLogstashSampling = 1;
  } else if (auto divisor = ParseInteger(sampling->dump()); divisor && *divisor == int(*divisor)) {
    trackingsLogstashSampling = int(*divisor);
  } else {
    throw DoesNotFit(TRACKINGS_LOGSTASH_SAMPLINGS, text);
  }
}

void RemoteConfigBase::GetConfigValue(std::string_view key, const SuccessCallback& successCallback) {
  try {
    // A key that isn't set gives nullopt, and the callback isn't called.
    if (auto value = RemoteConfigService::Get().Value(key)) successCallback(*value);
  } catch (...) {
    Log::CurrentException();
  }
}

void RemoteConfigBase::GetConfigValue(std::string_view key, int& value) {
  GetConfigValue(key, [&](const std::string& text) {
    auto number = ParseInteger(text);
    // The cast checks the range: a number that doesn't fit into an int, such as 3000000000,
    // changes in it and no longer equals the original. It is refused rather than stored as a wrong
    // number.
    if (!number || *number != int(*number)) throw DoesNotFit(key, text);
    value = int(*number);
  });
}

void RemoteConfigBase::GetConfigValue(std::string_view key, float& value) {
  GetConfigValue(key, [&](const std::string& text) {
    // The invariant culture expects a decimal point, whatever the language of the device is.
    auto number = Culture::Invariant().ParseDouble(text);
    if (!number) throw DoesNotFit(key, text);
    // 1e99, which may be set to mean "never", becomes the largest float.
    constexpr double MOST = std::numeric_limits<float>::max();
    // Clamped before the cast, as converting a double outside the range of float is undefined
    // behavior.
    value = float(std::clamp(*number, -MOST, MOST));
  });
}

void RemoteConfigBase::GetConfigValue(std::string_view key, bool& value) {
  GetConfigValue(key, [&](const std::string& text) {
    // Case doesn't matter, so "True" and "TRUE" count as well. Any other word, such as "yes", is
    // refused instead of being taken for false.
    std::string word = ToLowerSafe(text);
    bool isTrue = word == "true" || word == "1";
    if (!isTrue && word != "false" && word != "0") throw DoesNotFit(key, text);
    value = isTrue;
  });
}

void RemoteConfigBase::GetConfigValue(std::string_view key, std::string& value) {
  GetConfigValue(key, [&](const std::string& text) { value = text; });
}

void RemoteConfigBase::SetUserProperty(const std::string& key, const std::string& value) {
  AnalyticsService* analytics = FirebaseWrapper::instance().app();
  // Nothing is remembered in this case, so a later call with the same value still sends it.
  if (!analytics) return Log::Warning("RemoteConfigBase.SetUserProperty: Firebase is not ready");
  // try_emplace leaves an existing entry as it is, so the old value can be compared. If a key is
  // set to "a", "a" and "b", the service gets "a" and "b". The map isn't stored, so each run sends
  // its properties again.
  auto [property, isNew] = setUserProperties.try_emplace(key, value);
  if (!isNew && property->second == value) return;
  property->second = value;
  analytics->SetUserProperty(key, value);
}

// "<1.5.0,1.6.2" means all versions before 1.5.0, and exactly 1.6.2.
bool RemoteConfigBase::isAppVersionExpired() const {
  if (expiredVersions.empty()) return false;
  static const std::regex FORM(R"(\s*([=<])?\s*(\d{1,9})\.(\d{1,9})\.(\d{1,9})\s*)");
  // The regex search is recursive for each character, so a long text would overflow the stack.
  constexpr std::size_t LONGEST = 40;
  auto parse = [](const std::smatch& match) {
    // Arrays compare number by number from the left, so 1.10.0 is newer than 1.9.9, which a
    // comparison of texts would get wrong. At most nine digits always fit into an int, so stoi
    // can't overflow.
    return std::array{std::stoi(match[2]), std::stoi(match[3]), std::stoi(match[4])};
  };
  std::smatch match;
  // Must be a named variable, as `match` only refers to the characters of the text it was made
  // from.
  std::string appVersion(BuildSettings::APP_VERSION);
  if (!std::regex_match(appVersion, match, FORM)) return false;
  auto running = parse(match);
  for (const std::string& piece : Split(expiredVersions, ',')) {
    // The length is checked first, so that a long piece never reaches the regex. An invalid piece
    // is logged and skipped, and the others still count.
    if (piece.size() > LONGEST || !std::regex_match(piece, match, FORM)) {
      // Without a sign, or with "=", the versions must be equal. For "<1.5.0", the running version
      // 1.4.9 is expired and 1.5.0 is not.
      Log::Error("Invalid version in expiredVersions: " + piece);
    } else if (match[1] == "<" ? running < parse(match) : running == parse(match)) {
      return true;
    }
  }
  return false;
}
