/*
 * Runs the ad and consent code against scripted services, with Pass moving the time between steps.
 * A load stays open until the test answers it through Deliver, and the events of a shown ad wait
 * in shown until the test raises them. Late, missing and contradictory events can thus be played
 * out in any order. What the caller of an ad is told is collected as text in ends. Other tests use
 * a scripted consent service, or the app's own ads and form. Placements and settings outlive a
 * single test, so those that the fixture doesn't set are cleared by the tests that change them.
 */
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "foundation/Model.h"
#include "services/FirebaseWrapper.h"
#include "services/ServiceSettings.h"
#include "services/ServicesTest.h"
#include "services/ads/AdMobBanner.h"
#include "services/ads/AdMobInterstitial.h"
#include "services/ads/AdMobRewardedAd.h"
#include "services/ads/AdMobWrapper.h"
#include "services/ads/AdsManager.h"
#include "services/ads/ConsentService.h"
#include "services/ads/UMPManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Delivers ads when the test says so. The test also raises their events.
class ScriptedNetwork : public AdNetwork {
 public:
  // Counts itself in adsAlive while it exists, which lets a test see when the manager has let go
  // of an ad.
  struct Ad : LoadedAd {
    explicit Ad(ScriptedNetwork& network) : network(network) { ++network.adsAlive; }
    ~Ad() override { --network.adsAlive; }
    bool CanShow() const override { return true; }
    void Show(Events events) override {
      // Throws before the events are stored, so shown keeps what it held before.
      if (network.adsAreBroken) throw std::runtime_error("broken");
      network.shown = std::move(events);
    }
    ScriptedNetwork& network;
  };

  struct Banner : BannerAd {
    explicit Banner(ScriptedNetwork& network) : network(network) {}
    void Load(const AdRequest&, std::function<void(const std::string&)> callback) override {
      ++network.bannersLoaded;
      // Answers inside Load itself, so callers must cope with a callback that runs before Load has
      // returned.
      callback("");
    }
    void SetVisible(bool visible) override { network.bannerIsVisible = visible; }
    float HeightInPixels() const override { return 100; }
    ScriptedNetwork& network;
  };

  // The network registers itself, and its destructor takes it out again, so no pointer to a dead
  // network stays behind.
  ScriptedNetwork() { Use(this); }
  ~ScriptedNetwork() override { Use(nullptr); }

  void CheckConnection(std::function<void(bool)> callback) override { callback(isOnline); }
  void Initialize(std::function<void(const std::vector<Adapter>&)> callback) override {
    // One adapter is reported as not ready, so the tests on this network also show that ads start
    // with only some of the adapters.
    callback({{"one", false}, {"two", adapterIsReady}});
  }
  void SetConsent(bool targetedAds) override { consents.push_back(targetedAds); }
  void SetVolume(float newVolume) override { volume = newVolume; }
  void Load(const AdRequest& request,
            std::function<void(std::unique_ptr<LoadedAd>, const std::string&)> callback) override {
    units.push_back(request.adUnit);
    // Only the latest callback is kept. A second load before Deliver would replace the first one,
    // which could then never be answered.
    answer = std::move(callback);
  }
  std::unique_ptr<BannerAd> MakeBanner(const std::string&) override { return std::make_unique<Banner>(*this); }
  // Needs an earlier Load, as calling an empty std::function throws. The callback stays in place
  // afterwards, which allows an answer that comes too late.
  void Deliver() { answer(std::make_unique<Ad>(*this), ""); }

  bool isOnline = true, adapterIsReady = true, adsAreBroken = false;
  std::vector<bool> consents;
  float volume = 1;
  std::vector<std::string> units;
  std::function<void(std::unique_ptr<LoadedAd>, const std::string&)> answer;
  LoadedAd::Events shown;
  int adsAlive = 0;
  int bannersLoaded = 0;
  // Starts as true, so a test that finds false knows that the banner was really hidden.
  bool bannerIsVisible = true;
};

class AdsTest : public ServicesTest {
 protected:
  // These members are static and keep the values of the test before, so every test sets them
  // afresh.
  AdsTest() {
    AdMobInterstitial::adUnitsByPlacement = {{"GameFinished", "unit-1"}};
    AdMobRewardedAd::adUnitsByPlacement = {{"Reward", "unit-2"}};
    AdMobInterstitial::loadingBlocked = AdMobRewardedAd::loadingBlocked = false;
  }
  // Ads use their network until they are destroyed.
  ~AdsTest() override { Container::instance().Clear(); }
  // Starts the network and then the ads, as the app does.
  static void StartAds() {
    // The ads start in the callback of the wrapper, so they don't start before the network has
    // been initialized.
    AdMobWrapper::instance().Initialize([] { AdsManager::instance().Initialize(); });
    Pass(0.5);
  }
  // Waits until both kinds of ads are loaded.
  void LoadAll() {
    StartAds();
    // Loads run one after the other: the first Deliver answers the interstitial, and only then is
    // the rewarded ad requested. The pauses give the manager time to begin each load.
    Pass(1.1);
    network.Deliver();
    Pass(2);
    network.Deliver();
  }
  AdCallback Note() {
    // A failure without details becomes "no " with a space at the end, which the expected texts
    // must include.
    return [this](bool success, const std::string& info) { ends.push_back((success ? "yes " : "no ") + info); };
  }

  // Members are destroyed after the body of the destructor, so the network still exists while the
  // container is cleared.
  ScriptedNetwork network;
  std::vector<std::string> ends;
};

}  // namespace

TEST_F(AdsTest, WithoutANetworkThereAreNoAds) {
  AdNetwork::Use(nullptr);
  // The callback must not run without a network, though the wrapper still reports below that it
  // has finished.
  AdMobWrapper::instance().Initialize([] { FAIL(); });
  EXPECT_TRUE(AdMobWrapper::instance().initializeFinished());
  AdsManager::instance().ShowRewardedAd("Reward", Note());
  EXPECT_THAT(ends, ElementsAre("no "));
}

TEST_F(AdsTest, NetworkIsTriedAgainUntilItCanBeReached) {
  network.isOnline = false;
  int started = 0;
  // Both calls come while the network is offline. Neither callback may be lost, nor may one
  // replace the other, so started must later jump from 0 to 2.
  for (int i = 0; i < 2; ++i) AdMobWrapper::instance().Initialize([&] { ++started; });
  Pass(0.2);
  EXPECT_TRUE(AdMobWrapper::instance().retryingInitialize());
  network.isOnline = true;
  // The network is back, but the retry isn't due yet: 29.2 seconds have passed here and 31.2 after
  // the next step, so it comes about 30 seconds after the failure.
  Pass(29);
  EXPECT_EQ(started, 0);
  Pass(2);
  EXPECT_EQ(started, 2);
  // Once the network has started, a further callback runs within the call, without any time
  // passing.
  AdMobWrapper::instance().Initialize([&] { ++started; });
  EXPECT_EQ(started, 3);
}

TEST_F(AdsTest, GameStandsStillWhileAnAdIsShown) {
  LoadAll();
  EXPECT_THAT(network.units, ElementsAre("unit-1", "unit-2"));
  // Neither the time scale nor the volume has its usual value of 1, so the test notices if the ad
  // resets them instead of restoring or passing on what was set.
  Clock::Get().timeScale = 0.5;
  AdsManager& ads = AdsManager::instance();
  ads.volume = 0.3f;
  ads.ShowInterstitial("GameFinished", Note());
  // Time stops with the call itself, before the network has opened anything.
  EXPECT_EQ(Clock::Get().timeScale, 0);
  ads.ShowRewardedAd("Reward", Note());
  EXPECT_THAT(ends, ElementsAre("no "));  // one at a time

  Pass(0.2);
  EXPECT_EQ(network.volume, 0.3f);
  network.shown.opened();
  Pass(20);
  network.shown.closed();
  // The game doesn't continue within the closed event, but a moment later. Code that reacts to the
  // event must not expect time to be running.
  EXPECT_EQ(Clock::Get().timeScale, 0);
  Pass(0.2);
  EXPECT_EQ(Clock::Get().timeScale, 0.5);
  EXPECT_THAT(ends, ElementsAre("no ", "yes N/A id: N/A"));

  // The ad is destroyed, and the next one is loaded.
  EXPECT_EQ(network.adsAlive, 2);
  // The shown ad is destroyed only after a delay. Then just the rewarded ad is alive, and a new
  // interstitial has been requested.
  Pass(8);
  EXPECT_EQ(network.adsAlive, 1);
  EXPECT_EQ(network.units.back(), "unit-1");
  EXPECT_FALSE(ads.IsRewardedAdReady("Reward"));  // while another one is being loaded
  network.Deliver();
  EXPECT_TRUE(ads.IsRewardedAdReady("Reward"));
}

TEST_F(AdsTest, OnlyWhoWatchesToTheEndIsRewarded) {
  LoadAll();
  // A course is the sequence of events that the network raises, and end is the text that the
  // caller must get for it.
  struct Case {
    std::function<void(LoadedAd::Events&)> course;
    const char* end;
  };
  // A reward counts whether it comes before or after closing, so the result can't be settled in
  // the closed event itself. An amount of 0 is no reward. A failure to show normally ends the ad,
  // but the one with the timeout text is ignored, and the reward after it still counts.
  for (const Case& c : std::initializer_list<Case>{
           {[](auto& ad) { ad.rewarded(1), ad.closed(); }, "yes N/A id: N/A"},
           {[](auto& ad) { ad.closed(), ad.rewarded(1); }, "yes N/A id: N/A"},
           {[](auto& ad) { ad.closed(); }, "no N/A id: N/A"},
           {[](auto& ad) { ad.rewarded(0), ad.closed(); }, "no N/A id: N/A"},
           {[](auto& ad) { ad.failedToShow("broken"); }, "no "},
           {[](auto& ad) { ad.failedToShow("Timeout for show call succeed."), ad.rewarded(1), ad.closed(); },
            "yes N/A id: N/A"},
       }) {
    ends.clear();
    ASSERT_TRUE(AdsManager::instance().IsRewardedAdReady("Reward"));
    AdsManager::instance().ShowRewardedAd("Reward", Note());
    Pass(0.2);
    c.course(network.shown);
    Pass(0.5);
    EXPECT_THAT(ends, ElementsAre(c.end));
    // Time for the used ad to be replaced. Without this delivery, the check for a ready ad would
    // stop the next round.
    Pass(10);
    network.Deliver();
  }
}

TEST_F(AdsTest, AnAdThatIsSeenMayTakeAllTheTime) {
  LoadAll();
  AdsManager::instance().ShowRewardedAd("Reward", Note());
  Pass(0.2);
  network.shown.opened();
  network.shown.rewarded(1);
  // Far more than the roughly 300 seconds after which an ad that never opens is given up. Once
  // opened has been raised, that limit no longer applies.
  Pass(1000, 1);
  EXPECT_THAT(ends, IsEmpty());
  EXPECT_EQ(Clock::Get().timeScale, 0);
  network.shown.closed();
  Pass(0.5);
  EXPECT_THAT(ends, ElementsAre("yes N/A id: N/A"));
}

TEST_F(AdsTest, GameGoesOnAfterAnAdThatNeverComes) {
  LoadAll();
  AdsManager::instance().ShowInterstitial("GameFinished", Note());
  // After 290 seconds the manager still waits, and after 305 it has given up, so the limit lies
  // between the two.
  Pass(290, 1);
  EXPECT_THAT(ends, IsEmpty());
  Pass(15, 1);
  EXPECT_THAT(ends, ElementsAre("no "));
  EXPECT_EQ(Clock::Get().timeScale, 1);
  EXPECT_EQ(network.adsAlive, 1);  // the ad was destroyed

  // A reward that was earned before the timeout is still given.
  Pass(10);
  network.Deliver();
  AdsManager::instance().ShowRewardedAd("Reward", Note());
  Pass(0.2);
  network.shown.rewarded(1);
  // The ad is never opened or closed here, so the timeout ends it. The reward turns the result
  // into "yes ", without the details that a closed ad would add.
  Pass(305, 1);
  EXPECT_THAT(ends, ElementsAre("no ", "yes "));
}

TEST_F(AdsTest, GameGoesOnAfterAnAdThatBreaks) {
  LoadAll();
  // Show now throws. The exception must not reach the game, and time must run again as after any
  // other failure.
  network.adsAreBroken = true;
  AdsManager::instance().ShowInterstitial("GameFinished", Note());
  Pass(0.5);
  EXPECT_THAT(ends, ElementsAre("no "));
  EXPECT_EQ(Clock::Get().timeScale, 1);
  Pass(3);
  EXPECT_FALSE(AdsManager::instance().showing());
}

TEST_F(AdsTest, FailedLoadsAreTriedLessAndLessOften) {
  // With interstitials alone, each new entry in units is a retry of the same load.
  AdMobRewardedAd::adUnitsByPlacement.clear();
  StartAds();
  std::vector<int> waits;
  // Each round lets one second pass and looks for a new request. The first one comes in the round
  // where waited is 0.
  for (int waited = 0; waits.size() < 8; ++waited) {
    std::size_t before = network.units.size();
    Pass(1, 1);
    if (network.units.size() == before) continue;
    // The last load is never answered.
    if (waits.size() < 7) network.answer(nullptr, "no fill");
    // Resets waited to 0, and the loop then raises it to 1. An entry of 11 therefore means that
    // the load began in the 11th second after the one before, after a pause of about 10 seconds.
    waits.push_back(std::exchange(waited, 0));
  }
  // The pauses are thus about 10, 20, 40, 80 and 160 seconds. Doubling again would give 320, but
  // they stop growing at about 300.
  EXPECT_THAT(waits, ElementsAre(0, 11, 21, 41, 81, 161, 301, 301));
  std::size_t before = network.units.size();
  // The eighth load is still open. It blocks others for about a minute and is then given up, so
  // the delivery below must neither count as a ready ad nor start another load.
  Pass(59, 1);
  EXPECT_TRUE(AdsManager::instance().loadingBlocked());
  Pass(3, 1);
  EXPECT_FALSE(AdsManager::instance().loadingBlocked());
  network.Deliver();  // too late
  EXPECT_FALSE(AdsManager::instance().IsInterstitialReady("GameFinished"));
  EXPECT_EQ(network.units.size(), before);
}

TEST_F(AdsTest, OldAdsAreReplaced) {
  LoadAll();
  // The interstitial was delivered 2 seconds before this step, so it is now 3592 seconds old and
  // still good. After 12 more it is 3604 seconds old, past an age limit of about an hour.
  Pass(3590, 10);
  EXPECT_TRUE(AdsManager::instance().IsInterstitialReady("GameFinished"));
  Pass(12, 1);
  // The old ad is destroyed before its replacement arrives, so for a while there is nothing to
  // show.
  EXPECT_EQ(network.adsAlive, 1);
  EXPECT_EQ(network.units.size(), 3);
  network.Deliver();
  EXPECT_TRUE(AdsManager::instance().IsInterstitialReady("GameFinished"));
}

TEST_F(AdsTest, ConsentIsPassedOnWhenItChanges) {
  LoadAll();
  // Two ads were requested, but the consent was passed on once, as it hadn't changed in between.
  EXPECT_THAT(network.consents, ElementsAre(false));
  User::instance().targetedAds = true;
  EXPECT_FALSE(AdMobWrapper::instance().CreateAppRequestBuilder({}, "").nonPersonalized);
  // A second request with the same consent must not add another entry.
  AdMobWrapper::instance().CreateAppRequestBuilder({}, "");
  EXPECT_THAT(network.consents, ElementsAre(false, true));
}

TEST_F(AdsTest, NothingLoadsBehindAClosedGateOrWithoutMemory) {
  AdMobInterstitial::loadingBlocked = true;
  RemoteConfigBase::instance().adsMinFreeRam = 1 << 30;
  AdNetwork::Get();
  // Here the ads are started before the wrapper, the reverse of StartAds, and they must still load
  // once the network is there.
  AdsManager::instance().Initialize();
  AdMobWrapper::instance().Initialize([] {});
  Pass(0.2);
  EXPECT_TRUE(AdMobWrapper::instance().retryingInitialize());
  // With the demand for memory gone, the next retry succeeds. Interstitials remain blocked, so
  // only the rewarded unit is requested.
  RemoteConfigBase::instance().adsMinFreeRam = 0;
  Pass(35, 0.5);
  EXPECT_THAT(network.units, ElementsAre("unit-2"));
}

TEST_F(AdsTest, AppStartsWhateverTheConsentServiceDoes) {
  // Replaces the consent service as long as it lives, and then puts the app's own one back. The
  // text in course selects how it behaves.
  struct Consent : ConsentService {
    Consent() { Use(*this); }
    ~Consent() override { Use(Local()); }
    void Update(const Parameters&, Done done) override {
      if (course == "throws") throw std::runtime_error("broken");
      if (course != "silent") done(course == "fails" ? "offline" : "");
    }
    Status GetStatus() const override { return course == "free" ? Status::NotRequired : Status::Required; }
    bool IsFormAvailable() const override { return true; }
    void LoadForm(Done done) override { done(""); }
    void ShowForm(Done done) override { dismiss = std::move(done); }
    void ShowPrivacyOptions(Done) override {}
    // Throws in every course, so the check below shows that UMPManager turns an exception into
    // false.
    bool CanRequestAds() const override { throw std::runtime_error("broken"); }
    std::string course;
    Done dismiss;
  } consent;

  for (const char* course : {"throws", "fails", "free", "silent"}) {
    consent.course = course;
    RoutineHandle asking = ThreadUtil::StartCoroutine(UMPManager::ShowOnStartCo());
    // One second more than UMPManager waits for the service, so even the silent course has ended.
    Pass(11);
    EXPECT_FALSE(asking.IsRunning()) << course;
  }
  // ShowForm would have stored a callback, so none of the four courses has got as far as the form.
  EXPECT_FALSE(consent.dismiss);
  EXPECT_FALSE(UMPManager::instance().CanRequestAds());

  // No branch looks for this word, so the update succeeds, the status is Required and the form is
  // shown.
  consent.course = "asks";
  RoutineHandle asking = ThreadUtil::StartCoroutine(UMPManager::ShowOnStartCo());
  // Ten times the limit for the service, as no limit applies while the user is reading the form.
  Pass(100);
  EXPECT_TRUE(asking.IsRunning());
  consent.dismiss("");
  Pass(0.1);
  EXPECT_FALSE(asking.IsRunning());
}

TEST_F(AdsTest, TheOwnFormDoesNotRepeatTheQuestionOfTheWelcome) {
  // Tells whether the routine still waits after a moment. With the app's own service, that means
  // that the form is open.
  auto isAsking = [] {
    RoutineHandle asking = ThreadUtil::StartCoroutine(UMPManager::ShowOnStartCo());
    Pass(0.2);
    return asking.IsRunning();
  };
  FirebaseWrapper::instance().Initialize();
  // Consent from the welcome screen in the first run counts as an answer, so no form appears.
  User::instance().startConsentGivenAt = Clock::Get().UtcNow();
  EXPECT_FALSE(isAsking());
  EXPECT_TRUE(UMPManager::instance().CanRequestAds());
  // In a later run, the form is shown to users who have never seen it.
  Model("consent").SetBool("answered", false);
  // From the second run on, the welcome no longer counts. Together with the cleared answer, this
  // brings up the form.
  FirebaseWrapper::instance().initializeCount = 2;
  EXPECT_TRUE(isAsking());
}

TEST_F(AdsTest, OnlyBannersThatAreSeenAreReplaced) {
  AdMobInterstitial::adUnitsByPlacement.clear();
  AdMobRewardedAd::adUnitsByPlacement.clear();
  AdMobBanner::adUnitsByPlacement = {{"InGame", "unit-3"}};
  AdsManager& ads = AdsManager::instance();
  StartAds();
  float height = 0;
  ads.AddBannerHeightListener("InGame", [&](float pixels) { height = pixels; });
  // The banner loads while hidden and reports its height, but 200 seconds without being seen bring
  // no second load.
  Pass(200, 1);
  EXPECT_EQ(height, 100);
  EXPECT_EQ(network.bannersLoaded, 1);
  EXPECT_FALSE(network.bannerIsVisible);
  ads.ShowBanner("InGame");
  EXPECT_TRUE(network.bannerIsVisible);
  // Once the banner is visible, it is replaced after about a minute: not within 59 seconds, but
  // within 64.
  Pass(59, 1);
  EXPECT_EQ(network.bannersLoaded, 1);
  Pass(5, 1);
  EXPECT_EQ(network.bannersLoaded, 2);
  ads.HideBanner("InGame");
  EXPECT_FALSE(ads.IsBannerActive("InGame"));
  AdMobBanner::adUnitsByPlacement.clear();
}

TEST_F(AdsTest, OwnAdsCanFailInEveryWay) {
  AdNetwork::Use(nullptr);
  for (auto [mode, end] :
       std::initializer_list<std::pair<const char*, const char*>>{{"on", "yes LocalAds id: N/A"},
                                                                  {"no-reward", "no LocalAds id: N/A"},
                                                                  {"close-early", "no LocalAds id: N/A"},
                                                                  {"fail", "no "},
                                                                  {"timeout", "no "}}) {
    ends.clear();
    ServiceSettings::Get().ads = mode;
    // A fresh manager for each mode, so no loaded ad or pending wait is left from the mode before.
    Container::instance().GetOrMake<AdsManager>() = {};
    StartAds();
    Pass(5);
    AdsManager::instance().ShowRewardedAd("Reward", Note());
    // A rewarded ad runs for 15 seconds, so its close button is there by now. An ad that closes
    // early is already gone, and the last two modes never had one, so no button is found for them.
    Pass(16);
    if (auto* ad = World::Get().FindFirst<Button>()) ad->onClick.Raise();
    Pass(0.5);
    EXPECT_THAT(ends, ElementsAre(end)) << mode;
  }
  ServiceSettings::Get().ads.clear();
}

TEST_F(AdsTest, EscapeClosesAnOwnAdOnlyWhenItHasRunOut) {
  FakeAnalytics analytics;
  AdNetwork::Use(nullptr);
  ServiceSettings::Get().ads = "on";
  StartAds();
  Pass(5);
  AdsManager::instance().ShowRewardedAd("Reward", Note());
  World::Get().AddSystem(Input::Get());
  auto escapeAfter = [](double seconds) {
    Pass(seconds);
    Input::Get().KeyDown(Key::Escape);
    // The key is released before any time passes, and this short press must still count.
    Input::Get().KeyUp(Key::Escape);
    Pass(1);
  };
  escapeAfter(2);
  EXPECT_THAT(ends, IsEmpty());
  // The first attempt used up 3 seconds, so this one comes after 17, past the 15 that the ad runs.
  escapeAfter(14);
  EXPECT_THAT(ends, ElementsAre("yes LocalAds id: N/A"));
  EXPECT_FALSE(AdsManager::instance().IsRewardedAdReady("Reward")) << "each is shown once";
  EXPECT_THAT(
      analytics.seen,
      testing::Contains(
          R"(paid_ad_impression {"valuemicros":0,"currency":"USD","precision":0,"adunitid":"unit-2","network":"LocalAds"})"));
  World::Get().RemoveSystem(Input::Get());
  ServiceSettings::Get().ads.clear();
}

TEST_F(AdsTest, OwnBannerComesAlsoAfterALoadThatNeverEnded) {
  AdNetwork::Use(nullptr);
  ServiceSettings::Get().ads = "timeout";
  AdMobBanner::adUnitsByPlacement = {{"InGame", "own"}};
  AdMobInterstitial::adUnitsByPlacement.clear();
  AdMobRewardedAd::adUnitsByPlacement.clear();
  StartAds();
  AdsManager& ads = AdsManager::instance();
  float height = 0;
  ads.AddBannerHeightListener("InGame", [&](float pixels) { height = pixels; });
  ads.ShowBanner("InGame");
  Pass(30, 1);
  // The open load was started in the other mode and stays unanswered. The banner can only come
  // from a new load, after the old one has been given up.
  ServiceSettings::Get().ads = "on";
  EXPECT_EQ(height, 0);
  Pass(60, 1);
  EXPECT_GT(height, 0);
  Ref<Label> text = World::Get().FindFirst<Label>();
  ASSERT_TRUE(text);
  ads.HideBanner("InGame");
  EXPECT_FALSE(text->IsActiveAndEnabled());
  ServiceSettings::Get().ads.clear();
  AdMobBanner::adUnitsByPlacement.clear();
}
