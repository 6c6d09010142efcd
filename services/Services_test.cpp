#include "engine/base/HttpClient.h"
#include "engine/base/OneAnswer.h"
#include "foundation/ApplicationUtil.h"
#include "services/AnalyticsService.h"
#include "services/FirebaseWrapper.h"
#include "services/RemoteConfigService.h"
#include "services/ServiceSettings.h"
#include "services/ServicesTest.h"
#include "services/SessionTracking.h"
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
  // Answers what is asked until nothing more comes, and gives all that arrived.
  std::vector<std::string> Arrivals() {
    std::vector<std::string> bodies;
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

class FakeAnalytics : public AnalyticsService {
 public:
  FakeAnalytics() { Use(*this); }
  ~FakeAnalytics() override { Use(Web()); }
  void Check(std::function<void(bool)> callback) override { callback(checks++ >= failures); }
  void Repair(std::function<void(bool)> callback) override { callback(true); }
  void GetInstallationId(std::function<void(std::optional<std::string>)> callback) override { callback("secret-7"); }
  void EnableCollection() override {}
  void SetUserProperty(const std::string& key, const std::string& value) override { seen.push_back(key + "=" + value); }
  void LogEvent(const std::string&, const TrackingExtraInfo&) override {}
  void LogLine(const std::string& line) override { seen.push_back(line); }
  void ReportError(const std::string& text) override { seen.push_back("! " + text); }

  int checks = 0, failures = 0;
  std::vector<std::string> seen;
};

class FakeRemoteConfig : public RemoteConfigService {
 public:
  FakeRemoteConfig() { Use(*this); }
  ~FakeRemoteConfig() override { Use(Web()); }
  void Fetch(std::function<void(Fetched)> callback) override {
    ++fetches;
    callback(answer);
  }
  Fetched LastFetch() const override { return answer; }
  std::optional<std::string> Value(std::string_view key) const override {
    auto value = values.find(key);
    return value == values.end() ? std::nullopt : std::optional(value->second);
  }

  Fetched answer;
  std::map<std::string, std::string, std::less<>> values;
  int fetches = 0;
};

}  // namespace

// ---- Metrics ----

TEST_F(MetricsTest, EventsCarryTheirFieldsInOrder) {
  RemoteConfigBase::instance().trackingsLogstashSampling = 0;
  SharedTracking::TrackStartConsent(true, false);
  SharedTracking::TrackAdLoaded({"admob", "rewarded", "Reward"}, 12.5f, 0.1f);
  EXPECT_THAT(
      Arrivals(),
      ElementsAre(
          R"({"action":"start_consent","env":"live","os":"Android","targeted_ads":1,"att_authorized":0})",
          R"({"action":"ad_loaded","env":"live","os":"Android","network":"admob","ad_type":"rewarded","placement":"Reward","time_since_startup":12.5,"load_duration":0.1})"));
}

TEST_F(MetricsTest, SampledUsersTellMore) {
  SharedTracking::TrackShare();
  std::string event = Arrivals().at(0);
  EXPECT_THAT(event, HasSubstr(R"("sampling":1,"os_v":)"));
  EXPECT_THAT(event, HasSubstr(User::instance().id()));
  RemoteConfigBase::instance().trackingsLogstashSampling = -1;
  SharedTracking::TrackShare();
  EXPECT_THAT(Arrivals().at(0), Not(HasSubstr("sampling")));
}

TEST_F(MetricsTest, OldestWaitingEventsMakeRoom) {
  for (int stars = 0; stars < 14; ++stars) SharedTracking::TrackRating(stars);
  std::vector<std::string> events = Arrivals();
  ASSERT_EQ(events.size(), 12);
  EXPECT_THAT(events[0], HasSubstr(R"("stars":0)"));
  EXPECT_THAT(events[1], HasSubstr(R"("stars":3)"));
}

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
  for (const char* url : {"", "http://a.example", "file:///etc/passwd", "http://localhost.example.com",
                          "http://127.0.0.1:x@example.com/"}) {
    EXPECT_FALSE(IsPrivateAddress(url)) << url;
  }
}

// ---- Analytics ----

TEST_F(ServicesTest, AnalyticsStartOnceAndAreRepaired) {
  FakeAnalytics analytics;
  analytics.failures = 1;
  std::vector<std::string> states;
  int subscription = SharedTracking::OnFirebaseInstallState.Add(
      [&](const std::string& state, int count) { states.push_back(state + std::to_string(count)); });
  int ready = 0;
  for (int i = 0; i < 3; ++i) FirebaseWrapper::instance().Initialize([&](bool success) { ready += success; });
  EXPECT_EQ(ready, 3);
  SharedTracking::Initialize({});
  Pass(0.2);
  EXPECT_THAT(states, ElementsAre("Fixed1"));
  SharedTracking::OnFirebaseInstallState.Remove(subscription);
}

TEST_F(ServicesTest, CrashReportsGetWhatWasLoggedBeforeTheyWereThere) {
  FakeAnalytics analytics;
  FirebaseWrapper::instance().EarlyInitializeLog();
  Log::Info("Begin");
  Log::Debug("Nobody cares");
  Log::Error("It broke");
  EXPECT_TRUE(analytics.seen.empty());
  FirebaseWrapper::instance().Initialize([](bool) {});
  ASSERT_GE(analytics.seen.size(), 3);
  EXPECT_THAT(analytics.seen[0], StartsWith("Begin (queued at "));
  EXPECT_THAT(analytics.seen[1], StartsWith("It broke (queued at "));
  EXPECT_EQ(analytics.seen[2], "! It broke");
  EXPECT_THAT(analytics.seen, testing::Contains("Firebase Installation ID: Received"));
  EXPECT_THAT(analytics.seen, testing::Each(Not(HasSubstr("secret-7"))));
  analytics.seen.clear();
  for (int i = 0; i < 3; ++i) Log::Error("Out of free touches!");
  EXPECT_EQ(analytics.seen.size(), 2);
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
  AnalyticsService::Web().LogEvent("paid", {});
  AnalyticsService::Web().LogLine("Before");
  AnalyticsService::Web().ReportError("It broke");

  auto allArrived = [&] {
    return metrics.wasAsked && analytics.wasAsked && crashes.wasAsked && RemoteConfigBase::instance().initialized();
  };
  for (int i = 0; i < 10000 && !allArrived(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    World::Get().Frame();
  }
  settings = {};
  ASSERT_TRUE(allArrived());
  EXPECT_THAT(metrics.request, HasSubstr(R"({"action":"share",)"));
  EXPECT_THAT(analytics.request, HasSubstr(R"("event":"paid","properties":{"first_app_version":)"));
  EXPECT_THAT(crashes.request, HasSubstr(R"("error":"It broke","log":["Before"]})"));
}

// ---- Remote configuration ----

TEST_F(ServicesTest, RemoteValuesReplaceOnlyWhatTheyFit) {
  FakeAnalytics analytics;
  FakeRemoteConfig remote;
  remote.values = {{"adsInterstitialsInterval", "-5"},
                   {"adsMinFreeRam", "lots"},
                   {"showUMP", "true"},
                   {"testGroup", "B"},
                   {"pingUrl", "https://a.example"},
                   {"trackingsLogstashSamplings", R"({"*":5,"0.0.1":0})"}};
  RemoteConfigBase& config = RemoteConfigBase::instance();
  config.Initialize();
  EXPECT_TRUE(config.initialized());
  EXPECT_EQ(config.adsInterstitialsInterval, 0);
  EXPECT_EQ(config.adsMinFreeRam, 32);
  EXPECT_TRUE(config.showUMP);
  EXPECT_EQ(config.trackingsLogstashSampling, 5);
  EXPECT_EQ(ApplicationUtil::pingUrl(), "https://a.example");
  EXPECT_EQ(std::ranges::count(analytics.seen, "test_group=B"), 1);
  // The next start begins with them.
  EXPECT_EQ(TestRemoteConfig().testGroup, "B");
}

TEST_F(ServicesTest, RemoteValuesAreAskedForAgain) {
  FakeRemoteConfig remote;
  remote.answer = {RemoteConfigService::Result::Throttled, 45};
  RemoteConfigBase& config = RemoteConfigBase::instance();
  config.Initialize();
  EXPECT_TRUE(config.retryingInitialize());
  remote.answer = {};
  Pass(44, 1);
  EXPECT_EQ(remote.fetches, 1);
  Pass(2, 1);
  EXPECT_TRUE(config.initialized());
}

TEST_F(ServicesTest, APendingFetchIsWaitedForAndNotRepeated) {
  FakeRemoteConfig remote;
  remote.answer = {RemoteConfigService::Result::Pending};
  RemoteConfigBase& config = RemoteConfigBase::instance();
  config.Initialize();
  Pass(40, 1);
  EXPECT_FALSE(config.initialized() || config.retryingInitialize());
  remote.answer = {};
  Pass(4, 1);
  EXPECT_TRUE(config.initialized());
  EXPECT_EQ(remote.fetches, 1);
}

TEST_F(ServicesTest, RemoteValuesComeFromAFileOrAServer) {
  // A server's comes in a later frame.
  RemoteConfigService::Fetched answer;
  auto initialize = [&](const std::string& source) {
    ServiceSettings::Get().remoteConfig = source;
    answer = {RemoteConfigService::Result::Impossible};
    RemoteConfigService::Web().Fetch([&](RemoteConfigService::Fetched fetched) { answer = fetched; });
    return answer.result;
  };
  EXPECT_EQ(initialize(""), RemoteConfigService::Result::Success);
  EXPECT_EQ(initialize("/no/such/file"), RemoteConfigService::Result::Error);
  ScriptedHttpClient http;
  EXPECT_EQ(initialize("http://a.example"), RemoteConfigService::Result::Error);
  EXPECT_TRUE(http.exchanges.empty());
  initialize("https://a.example");
  http.exchanges.at(0)->Answer(200, R"({"adsMinFreeRam": 7, "samplings": {"*": 1}})");
  Pass(0.1);
  EXPECT_EQ(RemoteConfigService::Web().Value("adsMinFreeRam"), "7");
  EXPECT_EQ(RemoteConfigService::Web().Value("samplings"), R"({"*":1})");

  // The server is left alone for an hour, also by the next start.
  initialize("");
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

TEST_F(ServicesTest, ExpiredVersions) {
  RemoteConfigBase& config = RemoteConfigBase::instance();
  for (auto [versions, expired] : std::initializer_list<std::pair<const char*, bool>>{
           {"", false}, {"<1.0.0", false}, {" < 1.0.1", true}, {"2.0.0, 1.0.0", true}, {"1.0,=1.0.0", true}}) {
    config.expiredVersions = versions;
    EXPECT_EQ(config.isAppVersionExpired(), expired) << versions;
  }
  EXPECT_THAT(store.lines.back(), HasSubstr("Invalid version in expiredVersions: 1.0"));
}
