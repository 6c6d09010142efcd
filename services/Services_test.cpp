/*
 * Tests metrics, analytics, crash reports, settings and remote configuration up to the texts that
 * go over the network. Events start at SharedTracking or in the log, pass through a tracking and
 * its sender, and end as request bodies, which Arrivals collects while it answers them.
 * FakeAnalytics and FakeRemoteConfig replace the web services until they are destroyed; OneAnswer
 * is used where the real client has to run. Tests that change ServiceSettings::Get() put it back,
 * as that object outlives them.
 */
#include <unistd.h>

#include "engine/base/Files.h"
#include "engine/base/HttpClient.h"
#include "engine/base/OneAnswer.h"
#include "foundation/ApplicationUtil.h"
#include "services/FirebaseWrapper.h"
#include "services/RemoteConfigService.h"
#include "services/Sender.h"
#include "services/ServiceSettings.h"
#include "services/ServicesTest.h"
#include "services/SharedLogstashTracking.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

constexpr const char* SERVER = "https://metrics.example.com/app";

class MetricsTest : public ServicesTest {
 protected:
  MetricsTest() {
    SharedTracking::Initialize({[] { return std::make_unique<SharedLogstashTracking>(SERVER); }});
  }
  // Answers requests until there are no more, and returns the texts of all of them.
  std::vector<std::string> Arrivals() {
    std::vector<std::string> bodies;
    // An answer lets the sender go on with the next waiting event, so the list can grow during the
    // loop and its size is read again in each turn.
    for (std::size_t i = 0; i < http.exchanges.size(); ++i) {
      bodies.push_back(http.exchanges[i]->request.body);
      http.exchanges[i]->Answer(200);
      Pass(0.1);
    }
    http.exchanges.clear();
    return bodies;
  }

  ScriptedHttpClient http;
};

// Fetch calls back at once with the prepared answer, and only Activate turns values into what
// Value returns. A test changes answer to script the next fetch, or what LastFetch says about the
// current one.
class FakeRemoteConfig : public RemoteConfigService {
 public:
  FakeRemoteConfig() { Use(*this); }
  ~FakeRemoteConfig() override { Use(Web()); }
  void SetDefaults(Values defaults) override { active = std::move(defaults); }
  void EnsureInitialized() override {}
  void Fetch(std::function<void(Fetched)> callback) override {
    ++fetches;
    callback(answer);
  }
  Fetched LastFetch() const override { return answer; }
  void Activate(std::function<void()> callback) override {
    active = values;
    callback();
  }
  std::optional<std::string> Value(std::string_view key) const override {
    auto value = active.find(key);
    return value == active.end() ? std::nullopt : std::optional(value->second);
  }

  Fetched answer;
  Values values, active;
  int fetches = 0;
};

}  // namespace

// ---- Metrics ----

TEST_F(MetricsTest, EventsCarryTheirFieldsInOrder) {
  // With 0 the fields about user and session are left out, so the texts can be compared as a
  // whole.
  RemoteConfigBase::instance().trackingsLogstashSampling = 0;
  SharedTracking::TrackStartConsent(true, false);
  SharedTracking::TrackAdLoaded({"admob", "rewarded", "Reward"}, 12.5f, 0.1f);
  EXPECT_THAT(
      Arrivals(),
      ElementsAre(
          R"({"action":"start_consent","env":"live","os":"Android","targeted_ads":1,"att_authorized":0})",
          R"({"action":"ad_loaded","env":"live","os":"Android","network":"admob","ad_type":"rewarded","placement":"Reward","time_since_startup":12.5,"load_duration":0.1})"));
}

// A sampling of 1 takes in every user, as any hash modulo 1 is 0. With -1 the event is still sent,
// but without the extra fields.
TEST_F(MetricsTest, SampledUsersTellMore) {
  SharedTracking::TrackShare();
  std::string event = Arrivals().at(0);
  EXPECT_THAT(event, HasSubstr(R"("sampling":1,"os_v":)"));
  EXPECT_THAT(event, HasSubstr(User::instance().id()));
  RemoteConfigBase::instance().trackingsLogstashSampling = -1;
  SharedTracking::TrackShare();
  EXPECT_THAT(Arrivals().at(0), Not(HasSubstr("sampling")));
}

// Of 14 events 12 arrive: the one with 0 stars, which is already on its way, and those with 3 to
// 13. The events with 1 and 2 stars had waited longest and were dropped.
TEST_F(MetricsTest, OldestWaitingEventsMakeRoom) {
  for (int stars = 0; stars < 14; ++stars) SharedTracking::TrackRating(stars);
  std::vector<std::string> events = Arrivals();
  ASSERT_EQ(events.size(), 12);
  EXPECT_THAT(events[0], HasSubstr(R"("stars":0)"));
  EXPECT_THAT(events[1], HasSubstr(R"("stars":3)"));
}

// The clock stands still during the 100 errors, so they give one report, and the warning gives
// none. After 61 seconds the same text counts as news again.
TEST_F(MetricsTest, AnErrorInEveryFrameIsReportedNowAndThen) {
  for (int frame = 0; frame < 100; ++frame) Log::Error("It broke");
  Log::Warning("Careful");
  EXPECT_THAT(Arrivals(), ElementsAre(HasSubstr(R"("stack":"It broke\n)")));
  Pass(61, 1);
  Log::Error("It broke");
  EXPECT_EQ(Arrivals().size(), 1);
}

TEST(ServiceSettingsTest, NothingIsSentInTheOpen) {
  for (const char* url : {"https://a.example", "http://127.0.0.1:8080/x", "http://localhost/x", "http://[::1]"}) {
    EXPECT_TRUE(IsPrivateAddress(url)) << url;
  }
  // The last two only look local. One host merely begins with the local name; in the other
  // address, what stands before the @ is a user name and password, and the host follows it.
  for (const char* url : {"", "http://a.example", "file:///etc/passwd", "http://localhost.example.com",
                          "http://127.0.0.1:x@example.com/"}) {
    EXPECT_FALSE(IsPrivateAddress(url)) << url;
  }
}

TEST_F(ServicesTest, SettingsThatMakeNoSenseAreLeftOut) {
  auto file = std::filesystem::temp_directory_path() / ("vellumo-services-test" + std::to_string(getpid()));
  WriteFile(file, R"({"ads":"off","metrics":"http://a.example","analytics":"https://b.example","remoteConfig":"/c"})");
  ServiceSettings settings = ServiceSettings::Read(file);
  // Joins two settings to check both in one line. ads and metrics are dropped, with one error each
  // in the log, which makes the 2 below.
  EXPECT_EQ(settings.ads + settings.metrics, "");
  EXPECT_EQ(settings.analytics + settings.remoteConfig, "https://b.example/c");
  EXPECT_EQ(std::ranges::count_if(store.lines, [](const std::string& line) { return line.starts_with("E "); }), 2);
  std::filesystem::remove(file);
}

// ---- Analytics ----

TEST_F(ServicesTest, AnalyticsStartOnceAndAreRepaired) {
  FakeAnalytics analytics;
  analytics.failures = 1;
  std::vector<std::string> states;
  int subscription = SharedTracking::OnFirebaseInstallState.Add(
      [&](const std::string& state, int count) { states.push_back(state + std::to_string(count)); });
  int ready = 0;
  FirebaseWrapper& wrapper = FirebaseWrapper::instance();
  for (int i = 0; i < 3; ++i) wrapper.Initialize([&](bool success) { ready += success; });
  wrapper.Initialize();
  EXPECT_TRUE(wrapper.initializing());
  Pass(0.5);
  EXPECT_EQ(ready, 3);
  // Once the analytics are ready, the callback runs within the call, without a frame, which raises
  // ready from 3 to 4.
  wrapper.Initialize([&](bool success) { ready += success; });
  EXPECT_EQ(ready, 4);
  EXPECT_NO_THROW(wrapper.Initialize([](bool) { throw std::runtime_error("The caller's own fault"); }));
  SharedTracking::Initialize({});
  Pass(0.2);
  EXPECT_THAT(states, ElementsAre("Fixed1"));
  SharedTracking::OnFirebaseInstallState.Remove(subscription);
}

// Two failures cover the check before the repair and the one after it, so the start gives up. The
// optional tells a callback with false from one that never ran, as an empty optional is not equal
// to false.
TEST_F(ServicesTest, AnalyticsThatCannotBeRepairedAreDoneWithout) {
  FakeAnalytics analytics;
  analytics.failures = 2;
  std::optional<bool> success;
  FirebaseWrapper::instance().Initialize([&](bool result) { success = result; });
  Pass(0.5);
  EXPECT_EQ(success, false);
  EXPECT_THAT(store.lines, testing::Contains("E Could not resolve all Firebase dependencies: a part"));
}

// Lines logged after EarlyInitializeLog are kept until the analytics are ready, then handed over
// in their old order with a note of when they were queued. Debug lines are not kept. An error
// gives both a line and a report, which the fake marks with an exclamation mark.
TEST_F(ServicesTest, CrashReportsGetWhatWasLoggedBeforeTheyWereThere) {
  FakeAnalytics analytics;
  FirebaseWrapper::instance().EarlyInitializeLog();
  Log::Info("Begin");
  Log::Debug("Nobody cares");
  Log::Error("It broke");
  EXPECT_TRUE(analytics.seen.empty());
  FirebaseWrapper::instance().Initialize();
  Pass(0.3);
  ASSERT_GE(analytics.seen.size(), 3);
  EXPECT_THAT(analytics.seen[0], StartsWith("Begin (queued at "));
  EXPECT_THAT(analytics.seen[1], StartsWith("It broke (queued at "));
  EXPECT_THAT(analytics.seen[2], StartsWith("! It broke\n"));
  EXPECT_THAT(analytics.seen, testing::Contains("Firebase Installation ID: Received"));
  // The identifier itself must not get into the log, only the fact that it was received.
  EXPECT_THAT(analytics.seen, testing::Each(Not(HasSubstr("secret-7"))));
  analytics.seen.clear();
  Log::Exception(std::make_exception_ptr(std::runtime_error("Thrown")));
  EXPECT_THAT(analytics.seen, ElementsAre(testing::AllOf(StartsWith("! "), HasSubstr("Thrown"))));
  analytics.seen.clear();
  for (int i = 0; i < 3; ++i) Log::Error("Out of free touches!");
  EXPECT_EQ(analytics.seen.size(), 2);
  // All lines are passed on, but only one report is sent.
  analytics.seen.clear();
  for (int frame = 0; frame < 600; ++frame) Log::Error("Again");
  EXPECT_EQ(std::ranges::count(analytics.seen, "Again"), 600);
  EXPECT_EQ(analytics.seen.size(), 601);
}

// The home directory is known from HOME and is replaced by a tilde, so that the account name does
// not leave the device. The stack names the program with offsets, so this test relies on the
// binary being called services_test.
TEST_F(MetricsTest, ReportsTellWhereButNotWho) {
  setenv("HOME", "/home/anna", 1);
  try {
    throw std::runtime_error("Can't read /home/anna/.local/share/Vellumo/store");
  } catch (...) {
    Log::CurrentException();
  }
  std::string report = Arrivals().at(0);
  EXPECT_THAT(report, HasSubstr("Can't read /~/.local/share/Vellumo/store"));
  EXPECT_THAT(report, HasSubstr("services_test(+0x"));
  EXPECT_THAT(report, Not(HasSubstr("anna")));
  // Only a whole folder name counts, so a longer one with the same beginning stays as it is.
  EXPECT_EQ(WithoutAccount("/home/annabel"), "/home/annabel");
}

TEST_F(ServicesTest, EverythingReachesARealServer) {
  const std::string OK = "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\n{}";
  OneAnswer metrics(OK), analytics(OK), crashes(OK), config(OK);
  ServiceSettings& settings = ServiceSettings::Get();
  settings.analytics = analytics.url;
  settings.crashReports = crashes.url;
  settings.remoteConfig = config.url;
  RemoteConfigBase::instance().Initialize();
  SharedTracking::Initialize({[&] { return std::make_unique<SharedLogstashTracking>(metrics.url); }});
  SharedTracking::TrackShare();
  auto becomesTrue = [](const std::function<bool()>& condition) {
    // Real threads need real time and the app's timers need Pass, so each turn gives both. The
    // limit of 5000 turns is at least 5 real seconds and 50 on the hand-driven clock.
    for (int i = 0; i < 5000 && !condition(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Pass(0.01);
    }
    return condition();
  };
  EXPECT_TRUE(becomesTrue([] { return RemoteConfigBase::instance().initialized(); }));
  AnalyticsService::Web().LogEvent("seen", {});
  AnalyticsService::Web().LogLine("Before");
  AnalyticsService::Web().ReportError("It broke");
  bool allArrived = becomesTrue([&] { return metrics.wasAsked && analytics.wasAsked && crashes.wasAsked; });
  // Must come before the assertion, which leaves the test at once if it fails. Later tests would
  // otherwise find the addresses of servers that are gone.
  settings = {};
  ASSERT_TRUE(allArrived);
  EXPECT_THAT(metrics.request, HasSubstr(R"({"action":"share",)"));
  EXPECT_THAT(analytics.request, HasSubstr(R"("event":"seen","properties":{"first_app_version":)"));
  // The service exists as long as the program, so it may also have lines of other tests.
  EXPECT_THAT(crashes.request, HasSubstr(R"("error":"It broke","log":[)"));
  EXPECT_THAT(crashes.request, testing::EndsWith(R"("Before"]})"));
}

TEST_F(ServicesTest, WhatWaitsAtTheEndStillGetsAMoment) {
  const std::string OK = "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\n{}";
  OneAnswer first(OK), second(OK), silent("");
  Sender sender;
  sender.Send(first.url, "1");
  Pass(0.1);
  sender.Send(second.url, "2");
  Sender::SendRest();
  EXPECT_THAT(first.request, testing::EndsWith("\r\n1"));
  EXPECT_THAT(second.request, testing::EndsWith("\r\n2"));

  // A dead server only delays the end for a moment, however much is waiting.
  std::string dead = silent.url;
  dead.insert(dead.find(':'), "s");
  std::vector<Sender> senders(4);
  for (Sender& busy : senders) {
    for (int i = 0; i < 12; ++i) busy.Send(dead, "3");
  }
  // The hand-driven clock would not show the delay, so real time is measured. 4 senders with 12
  // messages each share the 2 seconds, so the waiting must not add up per message.
  auto before = std::chrono::steady_clock::now();
  Sender::SendRest();
  EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(2));
}

// ---- Remote configuration ----

TEST_F(ServicesTest, RemoteValuesReplaceOnlyWhatTheyFit) {
  FakeAnalytics analytics;
  FakeRemoteConfig remote;
  remote.values = {{"adsInterstitialsInterval", "-5"},
                   {"adsMinFreeRam", "lots"},
                   {"adsBannersInterval", "4294967296"},
                   {"showUMP", "true"},
                   {"testGroup", "B"},
                   {"pingUrl", "https://a.example"},
                   {"trackingsLogstashSamplings", R"({"*":5,"0.0.1":0})"}};
  std::vector<std::string> reports;
  int subscription = EngineLog::Subscribe([&](const EngineLog::Entry& entry) {
    if (entry.type == EngineLog::Type::Exception) reports.push_back(entry.text);
  });
  RemoteConfigBase& config = RemoteConfigBase::instance();
  config.Initialize();
  Pass(0.2);
  EngineLog::Unsubscribe(subscription);
  EXPECT_TRUE(config.initialized());
  EXPECT_EQ(config.adsInterstitialsInterval, 0);
  EXPECT_EQ(config.adsMinFreeRam, 32);
  EXPECT_EQ(config.adsBannersInterval, 0);
  // Invalid values are reported to the developers.
  EXPECT_THAT(reports, ElementsAre(HasSubstr("adsBannersInterval does not fit: 42949"),
                                   HasSubstr("adsMinFreeRam does not fit: lots")));
  EXPECT_TRUE(config.showUMP);
  // The entry for version 0.0.1 does not apply to this app, so the one with the star does.
  EXPECT_EQ(config.trackingsLogstashSampling, 5);
  EXPECT_EQ(ApplicationUtil::pingUrl(), "https://a.example");
  EXPECT_EQ(std::ranges::count(analytics.seen, "test_group=B"), 1);
  // The next start uses the stored values.
  EXPECT_EQ(TestRemoteConfig().testGroup, "B");

  struct Reader : TestRemoteConfig {
    static float Read(std::string_view key) {
      float value = 0;
      GetConfigValue(key, value);
      return value;
    }
  };
  remote.active["adsInterval"] = "1e99";
  // 1e99 is beyond the range of a float, which ends at about 3.4e38, and becomes that limit
  // instead of infinity.
  EXPECT_EQ(Reader::Read("adsInterval"), std::numeric_limits<float>::max());
}

// The answer demands 45 seconds of patience. After 0.2 + 44 = 44.2 seconds there is still one
// fetch; 2 more make 46.2, and the second fetch has succeeded.
TEST_F(ServicesTest, RemoteValuesAreAskedForAgain) {
  FakeRemoteConfig remote;
  remote.answer = {RemoteConfigService::Result::Throttled, 45};
  RemoteConfigBase& config = RemoteConfigBase::instance();
  config.Initialize();
  Pass(0.2);
  EXPECT_TRUE(config.retryingInitialize());
  remote.answer = {};
  Pass(44, 1);
  EXPECT_EQ(remote.fetches, 1);
  Pass(2, 1);
  EXPECT_TRUE(config.initialized());
}

// A pending fetch is no failure, so 40 seconds bring neither success nor a retry. The fake calls
// back just once for each Fetch, so the later success can only be noticed by asking LastFetch.
TEST_F(ServicesTest, APendingFetchIsWaitedForAndNotRepeated) {
  FakeRemoteConfig remote;
  remote.answer = {RemoteConfigService::Result::Pending};
  RemoteConfigBase& config = RemoteConfigBase::instance();
  config.Initialize();
  Pass(0.2);
  Pass(40, 1);
  EXPECT_FALSE(config.initialized() || config.retryingInitialize());
  remote.answer = {};
  Pass(4, 1);
  EXPECT_TRUE(config.initialized());
  EXPECT_EQ(remote.fetches, 1);
}

TEST_F(ServicesTest, RemoteValuesComeFromAFileOrAServer) {
  // The answer of a server arrives in a later frame.
  RemoteConfigService::Fetched answer;
  auto initialize = [&](const std::string& source) {
    ServiceSettings::Get().remoteConfig = source;
    // Stands until the callback runs, so the result of an earlier call is not taken for a new one.
    // With a server that happens in a later frame, so answer has to live outside the lambda.
    answer = {RemoteConfigService::Result::Impossible};
    RemoteConfigService::Web().EnsureInitialized();
    RemoteConfigService::Web().Fetch([&](RemoteConfigService::Fetched fetched) {
      answer = fetched;
      if (fetched.result == RemoteConfigService::Result::Success) RemoteConfigService::Web().Activate([] {});
    });
    return answer.result;
  };
  EXPECT_EQ(initialize(""), RemoteConfigService::Result::Success);
  EXPECT_EQ(initialize("/no/such/file"), RemoteConfigService::Result::Error);
  ScriptedHttpClient http;
  initialize("https://a.example");
  EXPECT_EQ(http.exchanges.at(0)->request.isAllowed, IsPrivateAddress);
  http.exchanges.at(0)->Answer(200, R"({"adsMinFreeRam": 7, "samplings": {"*": 1}, "testGroup": null})");
  Pass(0.1);
  // Values are handed out as texts: a number as its digits, an object as JSON without spaces, and
  // null as no value.
  EXPECT_EQ(RemoteConfigService::Web().Value("adsMinFreeRam"), "7");
  EXPECT_EQ(RemoteConfigService::Web().Value("samplings"), R"({"*":1})");
  EXPECT_EQ(RemoteConfigService::Web().Value("testGroup"), std::nullopt);

  // The server is not asked again for an hour, not even after a restart.
  initialize("");
  // After about 3590 seconds the stored values still serve the same address, while another address
  // is asked at once. 20 seconds later the 3600 seconds are over, and asking the first address
  // again makes the third request.
  Pass(3590, 10);
  EXPECT_EQ(initialize("https://a.example"), RemoteConfigService::Result::Success);
  EXPECT_EQ(RemoteConfigService::Web().Value("adsMinFreeRam"), "7");
  EXPECT_EQ(http.exchanges.size(), 1);
  initialize("https://b.example");
  EXPECT_EQ(http.exchanges.size(), 2);
  Pass(20, 10);
  initialize("https://a.example");
  EXPECT_EQ(http.exchanges.size(), 3);
  ServiceSettings::Get().remoteConfig.clear();
}

TEST_F(ServicesTest, NoRemoteValueCanHurtTheApp) {
  ScriptedHttpClient http;
  ServiceSettings::Get().remoteConfig = "https://a.example";
  RemoteConfigService::Web().EnsureInitialized();
  auto answer = [&](const std::string& text, int status = 200, float retryAfterSeconds = 0) {
    RemoteConfigService::Fetched answer{RemoteConfigService::Result::Pending};
    RemoteConfigService::Web().Fetch([&](RemoteConfigService::Fetched fetched) { answer = fetched; });
    // Takes the newest request for the one of this Fetch, so each call has to lead to a request. A
    // success would be kept for an hour, which is why the only one comes last.
    http.exchanges.back()->retryAfterSeconds = retryAfterSeconds;
    http.exchanges.back()->Answer(status, text);
    Pass(0.1);
    return answer;
  };
  // Nesting this deep could exhaust the stack of a recursive parser. Ten levels inside the object
  // are refused too, and so is a value of 40000 characters.
  std::string deep(200000, '[');
  EXPECT_EQ(answer("{\"a\":" + deep + std::string(200000, ']') + "}").result, RemoteConfigService::Result::Error);
  EXPECT_EQ(answer("{\"a\":" + deep.substr(0, 10) + std::string(10, ']') + "}").result,
            RemoteConfigService::Result::Error);
  EXPECT_EQ(answer("{\"testGroup\":\"" + std::string(40000, 'x') + "\"}").result, RemoteConfigService::Result::Error);
  EXPECT_EQ(answer("", 429, 600).retryAfterSeconds, 600);
  // Brackets in a string are not nesting, not even after an escaped quote, which does not end the
  // string.
  EXPECT_EQ(answer(R"({"a":"[[[[[[[[[[\"[["})").result, RemoteConfigService::Result::Success);
  ServiceSettings::Get().remoteConfig.clear();
}

TEST_F(ServicesTest, ExpiredVersions) {
  RemoteConfigBase& config = RemoteConfigBase::instance();
  // The app's version is 1.0.0 here. One matching entry is enough and spaces do not matter. The
  // incomplete 1.0 is logged and skipped, and the entry after it still counts.
  for (auto [versions, expired] : std::initializer_list<std::pair<const char*, bool>>{
           {"", false}, {"<1.0.0", false}, {" < 1.0.1", true}, {"2.0.0, 1.0.0", true}, {"1.0,=1.0.0", true}}) {
    config.expiredVersions = versions;
    EXPECT_EQ(config.isAppVersionExpired(), expired) << versions;
  }
  EXPECT_THAT(store.lines.back(), HasSubstr("Invalid version in expiredVersions: 1.0"));
  // This text is about as long as a server's answer can be.
  config.expiredVersions = std::string(32000, ' ') + "1.0.0";
  EXPECT_FALSE(config.isAppVersionExpired());
}
