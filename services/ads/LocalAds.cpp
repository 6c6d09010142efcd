// Ads for the app's own games, for those who run the app without an ad network of their own.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "BrenvikFramework/StringaTradotta.h"
#include "engine/base/Random.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Overlay.h"
#include "foundation/ThreadUtil.h"
#include "services/ServiceSettings.h"
#include "services/ads/AdNetwork.h"
#include "services/ads/AdsTexts.h"
#include "toolkit/look/Look.h"

namespace {

constexpr float SECONDS_TO_LOAD = 0.8f;
constexpr float INTERSTITIAL_SECONDS = 5, REWARDED_SECONDS = 15;
// Shorter than either normal duration, so such an ad ends before anything is earned.
constexpr float SECONDS_WHEN_CLOSED_EARLY = 2;

// Over the curtain that hides the game.
constexpr int ORDER = 30001;
// Above the game, below all popups.
constexpr int BANNER_ORDER = -1000;
// In units of the canvas, not in pixels. HeightInPixels converts it for callers.
constexpr float BANNER_HEIGHT = 100;

constexpr TextStyle AD_TITLE = [] {
  TextStyle style = Look::TITLE;
  style.smallest = 0.7f;
  return style;
}();

// Without a list of games, as in tests, this advertises the app itself.
AdNetwork::OwnGame AnyGame() {
  // The list may be empty, so this is checked before a random element is taken from it.
  const std::vector<AdNetwork::OwnGame>& games = AdNetwork::ownGames;
  if (games.empty()) return {"kit/app-icon", Look::SUN};
  return Random::Get().Element(games);
}

// Calls back after a moment, with an error or an empty text, or never. This depends on the settings.
void PretendToLoad(std::function<void(const std::string& error)> callback) {
  // A copy, as the callback runs later. The mode at the start of a load decides its outcome, even
  // if the setting changes in the meantime.
  std::string mode = ServiceSettings::Get().ads;
  if (mode == "timeout") return;
  ThreadUtil::CallLater(SECONDS_TO_LOAD, [=] { callback(mode == "fail" ? "Set to fail" : ""); });
}

// Adds the canvas that full ads and banners are drawn on. They differ only in their order within
// the same layer.
Canvas& AddAdCanvas(SceneObject& object, int order) {
  World::Get().KeepWhenUnloaded(object);
  Canvas& canvas = AddCanvas(object, "Canvas");
  canvas.sortingLayer = SortingLayer::Popups;
  canvas.order = order;
  return canvas;
}

// The ad on the screen. Its seconds run down while the game is paused; then it can be closed.
class LocalAdView : public Component {
 public:
  float secondsLeft = 0;
  bool closesItself = false;
  Ref<Label> seconds;
  Ref<SceneObject> closeButton;
  // Both can be empty: onSeen when no reward is to be given, onClosed when the ad is removed by
  // its owner.
  std::function<void()> onSeen, onClosed;

  void OnFrame() override {
    // The active close button also marks that the time has run out. From then on, nothing is
    // counted, and Escape works.
    if (closeButton->IsActive()) {
      if (Input::Get().WentDown(Key::Escape)) Close();
      return;
    }
    // The time scale is 0 while an ad is shown, so scaled time would never run down.
    secondsLeft -= Clock::Get().UnscaledDeltaTime();
    // Rounds up, so 14.2 seconds are shown as 15. In the last frame the rest can be 0 or less, and
    // the lower limit keeps the label at 1.
    seconds->SetText(std::to_string(std::max(1, int(std::ceil(secondsLeft)))));
    if (secondsLeft > 0) return;
    // Leaves before onSeen is raised, so an ad that closes itself earns no reward.
    if (closesItself) return Close();
    seconds->Object().SetActive(false);
    closeButton->SetActive(true);
    // Raised once at most, as the button is active now and later frames take the branch at the
    // top.
    if (onSeen) onSeen();
  }
  // Only destroys the object. The event follows from OnDestroy, so the button, Escape and any
  // other end share one path.
  void Close() { Object().Destroy(); }
  // However the ad ends, the game must continue.
  void OnDestroy() override {
    if (onClosed) onClosed();
  }
};

// Builds the page and returns its view with the countdown label and the close button connected.
// The caller must still set the seconds and the callbacks before the first frame.
LocalAdView& BuildAd(const AdNetwork::OwnGame& game) {
  SceneObject& object = World::Get().AddObject("LocalAd");
  SceneObject& page = AddAdCanvas(object, ORDER).Object();
  LocalAdView& view = object.Add<LocalAdView>();
  object.Add<Overlay>();

  AddBox(page, "Ground", Filling(), game.color);
  AddImage(page, "Icon", At(CENTER, {0, 150}, {480, 480}), game.picture);
  AddBox(page, "Paper", Across(0, 170, 340), Look::CARD);
  AddImage(page, "Edge", Across(0, 366, 124), "kit/sheet", Look::CARD);
  AddLabel(page, "Question", Across(0, 260, 76, 48), AdsTexts::QUESTION.GetStringaTradotta(), AD_TITLE);
  AddLabel(page, "Where", Across(0, 190, 44, 48), AdsTexts::WHERE.GetStringaTradotta(), Look::BODY, Look::INK_SOFT);

  Image& mark = AddImage(page, "Advert", At(TOP_LEFT, {120, -76}, {180, 56}), "kit/pill", Look::CARD);
  AddLabel(mark.Object(), "Text", Filling(), AdsTexts::ADVERT.GetStringaTradotta(), Look::CAPTION);
  Image& round = AddImage(page, "Round", At(TOP_RIGHT, {-76, -76}, {92, 92}), "kit/disc", Look::CARD);
  view.seconds = AddLabel(round.Object(), "Seconds", Filling(), "", Look::FIGURE);
  Image& close = AddImage(round.Object(), "Close", Filling(), "kit/disc", Look::CARD);
  // The glyph lies on top of the button, so it lets touches through to it.
  AddImage(close.Object(), "Glyph", At(CENTER, {}, {48, 48}), "kit/icon-close", INK).catchesTouches = false;
  close.Object().Add<Button>().onClick.Bind(&view, &LocalAdView::Close);
  // Inactive at first, which is what makes OnFrame count down.
  close.Object().SetActive(false);
  view.closeButton = close.Object();
  return view;
}

// An ad that can be shown once. The view on the screen is a separate object, which can be gone
// before the ad is.
class LocalAd : public LoadedAd {
 public:
  explicit LocalAd(AdFormat format) : format(format) { mediationAdapterClassName = "LocalAds"; }

  // If the ad is destroyed while it is still visible, it disappears without raising an event.
  ~LocalAd() override {
    if (!shown) return;
    // Cleared before the object is destroyed, as OnDestroy would otherwise raise the event.
    shown->onClosed = nullptr;
    shown->Object().Destroy();
  }

  bool CanShow() const override { return !wasShown; }
  void Show(Events events) override {
    const std::string& mode = ServiceSettings::Get().ads;
    LocalAdView& view = BuildAd(AnyGame());
    shown = view;
    wasShown = true;
    view.closesItself = mode == "close-early";
    // Closing early comes first, so even a rewarded ad then gets 2 seconds. Otherwise it runs for
    // 15 seconds, and an interstitial for 5.
    view.secondsLeft = view.closesItself              ? SECONDS_WHEN_CLOSED_EARLY
                       : format == AdFormat::Rewarded ? REWARDED_SECONDS
                                                      : INTERSTITIAL_SECONDS;
    if (mode != "no-reward") {
      // Holds a copy of the callback, as events ends with this method and the reward comes seconds
      // later.
      view.onSeen = [reward = events.rewarded] { reward(1); };
    }
    view.onClosed = events.closed;
    // Raised after the view has been connected, so whatever the listener does, closing the ad is
    // already reported.
    events.opened();
    // These ads earn nothing, but they are counted like others.
    events.paid(0, "USD", 0);
  }

 private:
  AdFormat format;
  Ref<LocalAdView> shown;
  bool wasShown = false;
};

// A strip on a canvas of its own, which stays when the content is replaced by a later load.
class LocalBanner : public BannerAd {
 public:
  LocalBanner() : object(World::Get().AddObject("LocalBanner")), canvas(AddAdCanvas(*object, BANNER_ORDER)) {
    mediationAdapterClassName = "LocalAds";
  }
  ~LocalBanner() override {
    if (object) object->Destroy();
  }

  void Load(const AdRequest&, std::function<void(const std::string&)> callback) override {
    // Captures the canvas instead of the banner, which may be destroyed before the answer comes.
    // In that case nothing is drawn, and the callback isn't called.
    PretendToLoad([canvas = canvas, callback](const std::string& error) {
      if (!canvas) return;
      if (error.empty()) Show(*canvas, AnyGame());
      callback(error);
    });
  }
  void SetVisible(bool visible) override { object->SetActive(visible); }
  float HeightInPixels() const override { return BANNER_HEIGHT * canvas->PixelsPerUnit(); }

 private:
  static void Show(Canvas& canvas, const AdNetwork::OwnGame& game) {
    // Each load builds a new strip, so the one before must go, or they would pile up.
    if (SceneObject* old = canvas.Object().Find("Strip")) old->Destroy();
    // The safe area is in pixels, the layout in canvas units. With a y of 60 pixels and 2 pixels
    // per unit, the middle is 30 + 50 = 80, and the strip reaches from 30 to 130.
    float middle = Screen::Get().SafeArea().y / canvas.PixelsPerUnit() + BANNER_HEIGHT / 2;
    SceneObject& strip = AddBox(canvas.Object(), "Strip", Across(0, middle, BANNER_HEIGHT), game.color).Object();
    AddImage(strip, "Icon", At(CENTER, {-290, 0}, {88, 88}), game.picture);
    AddLabel(strip, "Question", At(CENTER, {-20, 0}, {430, 44}), AdsTexts::QUESTION.GetStringaTradotta(), Look::BODY);
    Image& mark = AddImage(strip, "Advert", At(CENTER, {280, 0}, {160, 56}), "kit/pill", Look::CARD);
    AddLabel(mark.Object(), "Text", Filling(), AdsTexts::ADVERT.GetStringaTradotta(), Look::CAPTION);
  }

  // Must be declared before canvas, as members are initialized in this order and the canvas is
  // added to the object.
  Ref<SceneObject> object;
  Ref<Canvas> canvas;
};

// Answers questions about the connection and the start at once. Only loads take time, and only
// they depend on the mode in the settings.
class LocalAds : public AdNetwork {
 public:
  void CheckConnection(std::function<void(bool)> callback) override { callback(true); }
  void Initialize(std::function<void(const std::vector<Adapter>&)> callback) override {
    callback({{.name = "LocalAds", .isReady = true}});
  }
  // These ads use no data about the user, and are silent.
  void SetConsent(bool) override {}
  void SetVolume(float) override {}

  void Load(const AdRequest& request,
            std::function<void(std::unique_ptr<LoadedAd>, const std::string&)> callback) override {
    // The format is copied, as the request is only a reference and the ad is made later.
    PretendToLoad([callback, format = request.format](const std::string& error) {
      // The callback gets either an ad and an empty text, or no ad and an error.
      callback(error.empty() ? std::make_unique<LocalAd>(format) : nullptr, error);
    });
  }
  std::unique_ptr<BannerAd> MakeBanner(const std::string&) override { return std::make_unique<LocalBanner>(); }
};

LocalAds local;

}  // namespace

// An empty setting means that there are no own ads, which the caller sees as null. Any other text
// turns them on, and PretendToLoad and LocalAd::Show interpret it.
AdNetwork* AdNetwork::FromSettings() { return ServiceSettings::Get().ads.empty() ? nullptr : &local; }
