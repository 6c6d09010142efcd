// Full-screen ads for the app's own games, for those who run the app without an ad network of their own.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "BrenvikFramework/StringaTradotta.h"
#include "engine/base/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "foundation/ThreadUtil.h"
#include "services/ServiceSettings.h"
#include "services/ads/AdNetwork.h"

namespace {

constexpr float SECONDS_TO_LOAD = 0.8f;
constexpr float INTERSTITIAL_SECONDS = 5, REWARDED_SECONDS = 15;
constexpr float SECONDS_WHEN_CLOSED_EARLY = 2;

// Over the curtain that hides the game.
constexpr int ORDER = 30001;

constexpr Color CARD = Hex(0xFFFCF5), INK_SOFT = Hex(0x535D7A);
const TextStyle TITLE{.size = 56, .weight = FontWeight::Bold, .smallest = 0.7f};
const TextStyle BODY{.size = 30, .lineHeight = 40};
const TextStyle CAPTION{.size = 24, .weight = FontWeight::Bold};
const TextStyle FIGURE{.size = 46, .weight = FontWeight::Bold};

constexpr StringaTradotta QUESTION{.english = "Have you tried this one?",
                                   .german = "Schon ausprobiert?",
                                   .french = "As-tu déjà essayé celui-ci ?",
                                   .italian = "Questo l'hai già provato?",
                                   .spanish = "¿Ya has probado este?",
                                   .portuguese = "Já experimentou este?"};
constexpr StringaTradotta WHERE{.english = "It waits for you in the menu.",
                                .german = "Es wartet im Menü auf dich.",
                                .french = "Il t'attend dans le menu.",
                                .italian = "Ti aspetta nel menu.",
                                .spanish = "Te espera en el menú.",
                                .portuguese = "Ele espera por você no menu."};
constexpr StringaTradotta ADVERT{.english = "Advert",
                                 .german = "Anzeige",
                                 .french = "Publicité",
                                 .italian = "Pubblicità",
                                 .spanish = "Anuncio",
                                 .portuguese = "Anúncio"};

struct Game {
  const char* icon;
  Color accent;
};
constexpr Game GAMES[] = {{"icons/chess", Hex(0xA3AFF4)},      {"icons/fruit-merge", Hex(0xF281AC)},
                          {"icons/sudoku", Hex(0x91D1F3)},     {"icons/klondike", Hex(0x7ECB76)},
                          {"icons/snake", Hex(0xC5DB60)},      {"icons/word-guess", Hex(0xF3DB65)},
                          {"icons/tile-match", Hex(0x4FC6A8)}, {"icons/pool", Hex(0x63B27F)},
                          {"icons/mines", Hex(0x92AFE1)},      {"icons/block-puzzle", Hex(0xD2B6F0)}};

// The ad on the screen. Its seconds run down while the game stands still; then it can be closed.
class LocalAdView : public Component {
 public:
  float secondsLeft = 0;
  bool closesItself = false;
  Ref<Label> seconds;
  Ref<SceneObject> closeButton;
  std::function<void()> onSeen, onClosed;

  void OnFrame() override {
    if (closeButton->IsActive()) return;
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
  void OnDestroy() override { onClosed(); }
};

LocalAdView& BuildAd(const Game& game) {
  SceneObject& object = World::Get().AddObject("LocalAd");
  World::Get().KeepWhenUnloaded(object);
  Canvas& canvas = AddCanvas(object, "Canvas");
  canvas.sortingLayer = SortingLayer::Popups;
  canvas.order = ORDER;
  SceneObject& page = canvas.Object();
  LocalAdView& view = object.Add<LocalAdView>();

  AddBox(page, "Ground", Filling(), game.accent);
  AddImage(page, "Icon", At(CENTER, {0, 150}, {480, 480}), game.icon);
  AddBox(page, "Paper", Across(0, 170, 340), CARD);
  AddImage(page, "Edge", Across(0, 366, 124), "kit/sheet", CARD);
  AddLabel(page, "Question", Across(0, 260, 76, 48), QUESTION.GetStringaTradotta(), TITLE);
  AddLabel(page, "Where", Across(0, 190, 44, 48), WHERE.GetStringaTradotta(), BODY, INK_SOFT);

  Image& mark = AddImage(page, "Advert", At(TOP_LEFT, {120, -76}, {180, 56}), "kit/pill", CARD);
  AddLabel(mark.Object(), "Text", Filling(), ADVERT.GetStringaTradotta(), CAPTION);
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
  explicit LocalAd(AdFormat format) : format(format) { adapter = "LocalAds"; }

  bool CanShow() const override { return true; }
  void Show(Events events) override {
    const std::string& mode = ServiceSettings::Get().ads;
    LocalAdView& view = BuildAd(GAMES[Random::Get().Below(std::size(GAMES))]);
    view.closesItself = mode == "close-early";
    view.secondsLeft = view.closesItself              ? SECONDS_WHEN_CLOSED_EARLY
                       : format == AdFormat::Rewarded ? REWARDED_SECONDS
                                                      : INTERSTITIAL_SECONDS;
    if (mode != "no-reward") {
      view.onSeen = [reward = events.rewarded] { reward(1); };
    }
    view.onClosed = events.closed;
    events.opened();
  }

 private:
  AdFormat format;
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
    const std::string& mode = ServiceSettings::Get().ads;
    if (mode == "timeout") return;
    ThreadUtil::CallLater(SECONDS_TO_LOAD, [=, format = request.format] {
      if (mode == "fail") return callback(nullptr, "Set to fail");
      callback(std::make_unique<LocalAd>(format), "");
    });
  }
};

LocalAds local;

}  // namespace

AdNetwork* AdNetwork::FromSettings() { return ServiceSettings::Get().ads.empty() ? nullptr : &local; }
