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

namespace {

constexpr float SECONDS_TO_LOAD = 0.8f;
constexpr float INTERSTITIAL_SECONDS = 5, REWARDED_SECONDS = 15;
constexpr float SECONDS_WHEN_CLOSED_EARLY = 2;

// Over the curtain that hides the game.
constexpr int ORDER = 30001;
// Over the game, under everything that pops up.
constexpr int BANNER_ORDER = -1000;
constexpr float BANNER_HEIGHT = 100;

constexpr Color CARD = Hex(0xFFFCF5), INK_SOFT = Hex(0x535D7A);
const TextStyle AD_TITLE{.size = 56, .weight = FontWeight::Bold, .smallest = 0.7f};
const TextStyle BODY{.size = 30, .lineHeight = 40};
const TextStyle CAPTION{.size = 24, .weight = FontWeight::Bold};
const TextStyle FIGURE{.size = 46, .weight = FontWeight::Bold};

struct Game {
  const char* icon;
  Color accent;
};
constexpr Game GAMES[] = {{"icons/chess", Hex(0xA3AFF4)},      {"icons/fruit-merge", Hex(0xF281AC)},
                          {"icons/sudoku", Hex(0x91D1F3)},     {"icons/klondike", Hex(0x7ECB76)},
                          {"icons/snake", Hex(0xC5DB60)},      {"icons/word-guess", Hex(0xF3DB65)},
                          {"icons/tile-match", Hex(0x4FC6A8)}, {"icons/pool", Hex(0x63B27F)},
                          {"icons/mines", Hex(0x92AFE1)},      {"icons/block-puzzle", Hex(0xD2B6F0)}};

const Game& AnyGame() { return GAMES[Random::Get().Below(std::size(GAMES))]; }

// Answers after a moment, with what went wrong or an empty text, or never: as the settings say.
void PretendToLoad(std::function<void(const std::string& error)> callback) {
  std::string mode = ServiceSettings::Get().ads;
  if (mode == "timeout") return;
  ThreadUtil::CallLater(SECONDS_TO_LOAD, [=] { callback(mode == "fail" ? "Set to fail" : ""); });
}

Canvas& AddAdCanvas(SceneObject& object, int order) {
  World::Get().KeepWhenUnloaded(object);
  Canvas& canvas = AddCanvas(object, "Canvas");
  canvas.sortingLayer = SortingLayer::Popups;
  canvas.order = order;
  return canvas;
}

// The ad on the screen. Its seconds run down while the game stands still; then it can be closed.
class LocalAdView : public Component {
 public:
  float secondsLeft = 0;
  bool closesItself = false;
  Ref<Label> seconds;
  Ref<SceneObject> closeButton;
  std::function<void()> onSeen, onClosed;

  void OnFrame() override {
    if (closeButton->IsActive()) {
      if (Input::Get().WentDown(Key::Escape)) Close();
      return;
    }
    secondsLeft -= Clock::Get().UnscaledDeltaTime();
    seconds->SetText(std::to_string(std::max(1, int(std::ceil(secondsLeft)))));
    if (secondsLeft > 0) return;
    if (closesItself) return Close();
    seconds->Object().SetActive(false);
    closeButton->SetActive(true);
    if (onSeen) onSeen();
  }
  void Close() { Object().Destroy(); }
  // However it ends, the game must go on.
  void OnDestroy() override {
    if (onClosed) onClosed();
  }
};

LocalAdView& BuildAd(const Game& game) {
  SceneObject& object = World::Get().AddObject("LocalAd");
  SceneObject& page = AddAdCanvas(object, ORDER).Object();
  LocalAdView& view = object.Add<LocalAdView>();
  object.Add<Overlay>();

  AddBox(page, "Ground", Filling(), game.accent);
  AddImage(page, "Icon", At(CENTER, {0, 150}, {480, 480}), game.icon);
  AddBox(page, "Paper", Across(0, 170, 340), CARD);
  AddImage(page, "Edge", Across(0, 366, 124), "kit/sheet", CARD);
  AddLabel(page, "Question", Across(0, 260, 76, 48), AdsTexts::QUESTION.GetStringaTradotta(), AD_TITLE);
  AddLabel(page, "Where", Across(0, 190, 44, 48), AdsTexts::WHERE.GetStringaTradotta(), BODY, INK_SOFT);

  Image& mark = AddImage(page, "Advert", At(TOP_LEFT, {120, -76}, {180, 56}), "kit/pill", CARD);
  AddLabel(mark.Object(), "Text", Filling(), AdsTexts::ADVERT.GetStringaTradotta(), CAPTION);
  Image& round = AddImage(page, "Round", At(TOP_RIGHT, {-76, -76}, {92, 92}), "kit/disc", CARD);
  view.seconds = AddLabel(round.Object(), "Seconds", Filling(), "", FIGURE);
  Image& close = AddImage(round.Object(), "Close", Filling(), "kit/disc", CARD);
  AddImage(close.Object(), "Glyph", At(CENTER, {}, {48, 48}), "kit/icon-close", INK).catchesTouches = false;
  close.Object().Add<Button>().onClick.Bind(&view, &LocalAdView::Close);
  close.Object().SetActive(false);
  view.closeButton = close.Object();
  return view;
}

class LocalAd : public LoadedAd {
 public:
  explicit LocalAd(AdFormat format) : format(format) { mediationAdapterClassName = "LocalAds"; }

  // Given back while it is still seen, it goes without a word.
  ~LocalAd() override {
    if (!shown) return;
    shown->onClosed = nullptr;
    shown->Object().Destroy();
  }

  bool CanShow() const override { return true; }
  void Show(Events events) override {
    const std::string& mode = ServiceSettings::Get().ads;
    LocalAdView& view = BuildAd(AnyGame());
    shown = view;
    view.closesItself = mode == "close-early";
    view.secondsLeft = view.closesItself              ? SECONDS_WHEN_CLOSED_EARLY
                       : format == AdFormat::Rewarded ? REWARDED_SECONDS
                                                      : INTERSTITIAL_SECONDS;
    if (mode != "no-reward") {
      view.onSeen = [reward = events.rewarded] { reward(1); };
    }
    view.onClosed = events.closed;
    events.opened();
    // Nobody pays for these, but whoever counts ads hears of them.
    events.paid(0, "USD", 0);
  }

 private:
  AdFormat format;
  Ref<LocalAdView> shown;
};

class LocalBanner : public BannerAd {
 public:
  LocalBanner() : object(World::Get().AddObject("LocalBanner")), canvas(AddAdCanvas(*object, BANNER_ORDER)) {
    mediationAdapterClassName = "LocalAds";
  }
  ~LocalBanner() override {
    if (object) object->Destroy();
  }

  void Load(const AdRequest&, std::function<void(const std::string&)> callback) override {
    PretendToLoad([canvas = canvas, callback](const std::string& error) {
      if (!canvas) return;
      if (error.empty()) Show(*canvas, AnyGame());
      callback(error);
    });
  }
  void SetVisible(bool visible) override { object->SetActive(visible); }
  float HeightInPixels() const override { return BANNER_HEIGHT * canvas->PixelsPerUnit(); }

 private:
  static void Show(Canvas& canvas, const Game& game) {
    if (SceneObject* old = canvas.Object().Find("Strip")) old->Destroy();
    float middle = Screen::Get().SafeArea().y / canvas.PixelsPerUnit() + BANNER_HEIGHT / 2;
    SceneObject& strip = AddBox(canvas.Object(), "Strip", Across(0, middle, BANNER_HEIGHT), game.accent).Object();
    AddImage(strip, "Icon", At(CENTER, {-290, 0}, {88, 88}), game.icon);
    AddLabel(strip, "Question", At(CENTER, {-20, 0}, {430, 44}), AdsTexts::QUESTION.GetStringaTradotta(), BODY);
    Image& mark = AddImage(strip, "Advert", At(CENTER, {280, 0}, {160, 56}), "kit/pill", CARD);
    AddLabel(mark.Object(), "Text", Filling(), AdsTexts::ADVERT.GetStringaTradotta(), CAPTION);
  }

  Ref<SceneObject> object;
  Ref<Canvas> canvas;
};

class LocalAds : public AdNetwork {
 public:
  void CheckConnection(std::function<void(bool)> callback) override { callback(true); }
  void Initialize(std::function<void(const std::vector<Adapter>&)> callback) override {
    callback({{.name = "LocalAds", .isReady = true}});
  }
  // These ads know nothing of the user, and are silent.
  void SetConsent(bool) override {}
  void SetVolume(float) override {}

  void Load(const AdRequest& request,
            std::function<void(std::unique_ptr<LoadedAd>, const std::string&)> callback) override {
    PretendToLoad([callback, format = request.format](const std::string& error) {
      callback(error.empty() ? std::make_unique<LocalAd>(format) : nullptr, error);
    });
  }
  std::unique_ptr<BannerAd> MakeBanner(const std::string&) override { return std::make_unique<LocalBanner>(); }
};

LocalAds local;

}  // namespace

AdNetwork* AdNetwork::FromSettings() { return ServiceSettings::Get().ads.empty() ? nullptr : &local; }
