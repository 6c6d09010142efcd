/*
 * Stands in for an advert by playing the tutorial of one of the app's games behind a countdown.
 * The static Open stores the countdown and both callbacks in the popup; the member Open then
 * chooses a game, fills the panel with it and starts CountDownCo. That routine and ClosePressed
 * share `counter`: closing is refused until the routine has brought it to 0. Meanwhile
 * OnAfterFrame turns the pages of the film. AddHouseAdPopup builds the objects that all of them
 * use, so it has to run first.
 */
#include "shell/popups/HouseAdPopupView.h"

#include <fmt/format.h>

#include <numbers>

#include "foundation/ApplicationUtil.h"
#include "foundation/BuildSettings.h"
#include "foundation/Log.h"
#include "foundation/MarovexApp.h"
#include "shell/match/GameCatalogue.h"
#include "shell/match/GameView.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/PopupTexts.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PopupPanel.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace {

// The difference of 137 makes room for the store button, which is 104 high.
constexpr float HEIGHT_WITH_STORE = 925, HEIGHT_WITHOUT_STORE = 788;
// The film is as wide as the panel, except for a narrow border.
constexpr float BORDER = 30, FILM_SCALE = (PANEL_WIDTH - 2 * BORDER) / TUTORIAL_STAGE.x;
constexpr float ICON = 132, ICON_TOP = 578;
constexpr float RING_RADIUS = 36, RING_THICKNESS = 7;
// The close button covers the countdown, which is removed this much later.
constexpr float SECONDS_AFTER_COUNTDOWN = 1;

}  // namespace

void CountdownRing::Draw(Painter& painter) const {
  constexpr int STEPS = 48;
  // `end` is a fraction of a full turn. The arc starts at the top, and the minus before the sine
  // takes it to the left: for 0.25 it runs from (0, 36) to (-36, 0).
  auto arc = [](float end) {
    std::vector<Vec2> points;
    for (int i = 0; i <= STEPS; ++i) {
      float angle = 2 * std::numbers::pi_v<float> * end * float(i) / STEPS;
      points.push_back(Vec2{-std::sin(angle), std::cos(angle)} * RING_RADIUS);
    }
    return points;
  };
  painter.DrawLine(arc(1), RING_THICKNESS, Look::LINE);
  // At 0 all points of the arc would coincide, so only the pale full ring remains.
  if (part > 0) painter.DrawLine(arc(part), RING_THICKNESS, color);
}

// The pointers lead into the catalogue itself, so they are valid only as long as its entries stay
// where they are. The order is that of the catalogue, on which currentIndex relies.
std::vector<const GameInfo*> HouseAdPopupView::crossPromoteGames() {
  std::vector<const GameInfo*> games;
  for (const GameInfo& game : GameCatalogue()) {
    if (game.hasTutorial()) games.push_back(&game);
  }
  return games;
}

void HouseAdPopupView::Open(int counter, std::function<void()> callback, std::function<void()> onSeen) {
  Log::Info(fmt::format("ShowHouseAd #INTERSTITIAL - countdown:{}", counter));
  if (crossPromoteGames().empty()) {
    if (onSeen) onSeen();
    return callback();
  }
  // The lambda captures the parameters by reference and moves from them, so it must run before
  // this function returns.
  PopupManager::instance->OpenPopup<HouseAdPopupView>([&](HouseAdPopupView& popup) {
    // counter runs down to 0, while counterAtStart keeps the full time, by which the ring divides.
    popup.counter = popup.counterAtStart = counter;
    *popup.callback = std::move(callback);
    *popup.onSeen = std::move(onSeen);
  });
}

void HouseAdPopupView::Open() {
  TalquinPopupView::Open();
  EnableIfInactive("MenuHouseAd.Open ", Attempt::First);
  // The same popup is opened repeatedly, and the previous countdown left these two the other way
  // round.
  secondsTextWrapper->SetActive(true);
  closeButton->Object().SetActive(false);

  std::vector<const GameInfo*> games = crossPromoteGames();
  // Skips the game that is being played.
  if (GameView::instance && games[currentIndex % games.size()]->id == GameView::instance->gameId()) ++currentIndex;
  const GameInfo& game = *games[currentIndex % games.size()];
  currentIndex = (currentIndex + 1) % int(games.size());
  stage->color = Look::Tint(game.gameColor);
  iconGround->color = game.gameColor;
  icon->picture = game.gameIcon();
  gameTitle->SetText(game.title.GetStringaTradotta());
  gameDescription->SetText(game.description.GetStringaTradotta());

  if (film) film->Object().Destroy();
  SceneObject& pages = Instantiate(*game.instructions(), content.Get());
  film = pages.Get<Animator>();
  filmPageCount = game.tutorialNumPages();
  // Resets both the page and the position within it. With a single game both keep their values, so
  // the film goes on where it was closed.
  if (games.size() > 1) filmTimeOnClose = float(filmPage = 0);
  // Pages are counted from 0 but the animations from 1: page 2 plays "Step3".
  if (film) film->Play(fmt::format("Step{}", filmPage + 1), 0, filmTimeOnClose);

  ShowCounter();
  EnableIfInactive("MenuHouseAd.Open ", Attempt::Second);
  Start(CountDownCo());
}

void HouseAdPopupView::ShowCounter() { secondsText->SetText(std::to_string(std::max(counter, 0))); }

Routine HouseAdPopupView::CountDownCo() {
  // Each second is measured from the common end, so late frames do not add up. Starting at 100
  // with 15, the end is 115: "15" is shown until 101 and "1" from 114 to 115.
  double end = Clock::Get().Time() + counter;
  for (; counter > 0; --counter) {
    ShowCounter();
    double next = end - counter + 1;
    while (Clock::Get().Time() < next) {
      // Uses the exact time instead of the counter, so the ring shrinks smoothly between the
      // ticks: 7.5 of 15 seconds left give 0.5.
      secondsRing->part = float(end - Clock::Get().Time()) / float(counterAtStart);
      co_await NextFrame();
    }
    SoundParameters{.sound = {FindClip("sounds/tick")}}.Play();
  }
  // The last frame of the loop left a small remainder of the ring.
  secondsRing->part = 0;
  ShowCounter();
  // Nothing is awaited between the end of the loop and this call, so onSeen runs before the player
  // has a chance to close the popup.
  if (*onSeen) (*onSeen)();
  closeButton->Object().SetActive(true);
  co_await Seconds(SECONDS_AFTER_COUNTDOWN);
  secondsTextWrapper->SetActive(false);
}

void HouseAdPopupView::OnAfterFrame() {
  if (!film || film->NormalizedTime() < 1) return;
  // Wraps around, so three pages play as 0, 1, 2, 0.
  filmPage = (filmPage + 1) % filmPageCount;
  film->Play(fmt::format("Step{}", filmPage + 1));
}

void HouseAdPopupView::OpenStorePage() {
  if (const MarovexApp* app = MarovexApp::Find("vellumo")) ApplicationUtil::OpenURL(app->GetPlayStoreURL());
}

void HouseAdPopupView::ClosePressed() {
  if (!isOpen() || counter > 0) return;
  if (film) filmTimeOnClose = film->NormalizedTime();
  // The callback is taken out before it runs, so a second press cannot run it again.
  if (auto action = std::exchange(*callback, nullptr)) action();
  // The callback may already have closed the popup.
  if (isOpen()) TalquinPopupView::ClosePressed();
}

void AddHouseAdPopup(SceneObject& canvas) {
  auto [object, panel] =
      AddPopupPanel(canvas, "HouseAd", BuildSettings::HAS_STORE ? HEIGHT_WITH_STORE : HEIGHT_WITHOUT_STORE);
  auto& popup = object.Add<HouseAdPopupView>();
  popup.stage = AddImage(panel, "Stage", InPanel(0, BORDER, TUTORIAL_STAGE * FILM_SCALE), "kit/round-24");
  popup.stage->picture = popup.stage->picture.Scaled(32.f / 24);
  // The content keeps the unscaled size of a page and is then scaled, so its middle must be
  // computed from the scaled height.
  float middle = BORDER + TUTORIAL_PAGE.y * FILM_SCALE / 2;
  popup.content = AddElement(panel, "Content", At(TOP, {0, -middle}, TUTORIAL_PAGE));
  popup.content->SetLocalScale(FILM_SCALE);
  SceneObject& mark = AddImage(panel, "Mark", InPanel(-197, 8, {160, 48}), "kit/round-24", Look::SAND).Object();
  AddLabel(mark, "Text", Filling({.left = 14, .right = 14}), PopupTexts::ADVERT.GetStringaTradotta(), Look::LABEL);

  popup.iconGround = AddImage(panel, "IconGround", InPanel(-213, ICON_TOP, {ICON, ICON}), "kit/round-24");
  popup.iconGround->picture = popup.iconGround->picture.Scaled(32.f / 24);
  // This picture is only there until Open sets that of the chosen game.
  popup.icon = AddImage(popup.iconGround->Object(), "Icon", At(CENTER, {}, {ICON - 16, ICON - 16}), "icons/chess");
  popup.gameTitle = AddLabel(panel, "Title", InPanel(80, ICON_TOP - 4, {398, 56}), "",
                             Look::Left({.size = 44, .weight = FontWeight::Bold, .smallest = 0.7f}));
  popup.gameDescription =
      AddLabel(panel, "Description", InPanel(80, ICON_TOP + 56, {398, 106}), "",
               {.size = 28, .lineHeight = 34, .align = TextAlign::Left, .anchor = TextAnchor::Top, .smallest = 0.75f},
               Look::INK_SOFT);
  if (BuildSettings::HAS_STORE) {
    BButton& store = AddPaperButton(panel, "GetIt", InPanel(0, ICON_TOP + 186, {506, 104}),
                                    PopupTexts::GET_IT.GetStringaTradotta(), Look::PRIMARY, "store");
    store.callback.onTap.Bind(&popup, &HouseAdPopupView::OpenStorePage);
  }

  SceneObject& seconds = AddImage(panel, "Seconds", At(TOP_RIGHT, {-26, -26}, {92, 92}), "kit/disc").Object();
  popup.secondsTextWrapper = seconds;
  popup.secondsRing = AddElement(seconds, "Ring", Filling()).Add<CountdownRing>();
  popup.secondsRing->color = Look::SELECTED;
  popup.secondsText = AddLabel(seconds, "Text", Filling(), "", {.size = 34, .weight = FontWeight::Bold});
  popup.closeButton = AddCloseButton(panel, popup);
}
