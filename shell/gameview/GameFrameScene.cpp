/*
 * Creates the screen frame that surrounds a running game: the bar at the top, the strips that tell
 * whose turn it is, the hint bubble, the banners after a match and the notice of an ad break.
 * BuildGameFrame() makes the VellumoGameView first and passes it to the helpers, which add objects
 * below a given parent and store references to them in that frame. The frame works with these
 * references later, so a part that isn't stored here can't be shown or hidden by it. Parts that
 * appear only at times are left inactive. The order of the calls matters, as siblings that are
 * added later lie on top.
 */
#include "shell/gameview/GameFrameScene.h"

#include "engine/ui/Canvas.h"
#include "shell/gameview/GameViewTexts.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/popups/KeyboardFocus.h"
#include "toolkit/look/Confetti.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PointingFinger.h"
#include "toolkit/scene/KeepInSafeArea.h"

namespace {

// In canvas units. Positions in the bar are measured from the top of the safe area.
constexpr float BAR_MIDDLE = 64;
// Distances from the top to the middle of each line. A caption 30 high at 26 covers 11 to 41, and
// the figure, 52 high at 66, follows from 40 to 92.
constexpr float CAPTION = 26, FIGURE = 66, BESTS_TOP = 106;
constexpr float ROUND = 84, EDGE_GAP = 24, BUTTON_GAP = 14;
constexpr float STRIP = 124;
// The bubble begins 196 above the lower edge, which leaves 72 free above a turn strip of 124.
constexpr float TOAST_WIDTH = 640, TOAST_HEIGHT = 128, TOAST_ABOVE = 196;
constexpr float BANNER_MIDDLE = 0.56f;  // relative to the height, from the bottom

// The frame is drawn over everything that a game puts into the world.
constexpr int ORDER_OVER_GAMES = 1000;
// How far strips of paper extend beyond the edges of the screen.
constexpr float BEYOND = 300;

// ---- The bar ----

void AddScores(SceneObject& safe, VellumoGameView& frame) {
  // With its middle 70 below the top and a height of 140, this object begins exactly at the top of
  // the safe area. That is why fromTop() can count from there.
  SceneObject& object = AddElement(safe, "GameScore", At(TOP, {0, -70}, {300, 140}));
  auto fromTop = [](float y, Vec2 size) { return At(TOP, {0, -y}, size); };
  auto& score = object.Add<GameScore>();
  score.difficultyText = AddLabel(object, "Caption", fromTop(CAPTION, {300, 30}), "", Look::CAPTION);

  SceneObject& figure = AddElement(object, "Figure", fromTop(FIGURE, {300, 52}));
  figure.Add<RowLayout>(LineSettings{.spacing = 8});
  score.streakIcon = AddImage(figure, "Flame", At(CENTER, {}, {46, 46}), "kit/icon-flame", Look::INK).Object();
  score.scoreText = AddLabel(figure, "Score", At(CENTER, {}, {0, 52}), "0", Look::FIGURE);
  // The label takes the width of its text, so that the row can put the flame right beside a number
  // of any length.
  score.scoreText->Place().FitToContent(true, false);

  // The mask is one row high and the strip behind it three, so one period is visible at a time.
  // Moving the strip changes which one.
  SceneObject& window = AddElement(object, "Bests", fromTop(BESTS_TOP, {300, score.heightOfEachPeriod}));
  window.Add<Mask>();
  SceneObject& strip = AddElement(window, "Strip", At(CENTER, {}, {300, 3 * score.heightOfEachPeriod}));
  score.highScorePeriodVerticalLayout = strip;
  auto addRow = [&](float row) {
    Vec2 place{0, row * score.heightOfEachPeriod}, size{300, score.heightOfEachPeriod};
    return Ref(AddLabel(strip, "Best", At(CENTER, place, size), "", Look::CAPTION));
  };
  // Upwards is positive: the best of all time is the top row, the week is in the middle and
  // visible at first, and today is at the bottom. Moving the strip up by one row brings today into
  // the window.
  score.highScoreAllTimeText = addRow(1);
  score.highScoreWeeklyText = addRow(0);
  score.highScoreTodayText = addRow(-1);

  score.highScoreArea = AddElement(object, "NewBestPlace", At(TOP, {}, {}));
  SceneObject& newBest = AddNewBest(object, At(TOP, {}, NEW_BEST_SIZE));
  auto& transition = newBest.Add<BTransition>();
  transition.onEnable = true;
  transition.entryAnimation.scale = {.scale = {0, 0, 1}, .parameters = {.duration = 0.3f, .curve = Look::Back()}};
  newBest.SetActive(false);
  score.newHighAnimation = newBest;
  frame.gameScore = score;

  // Two badges of 136 with their middles at -74 and 74 reach from -142 to -6 and from 6 to 142.
  // Together with the gap of 12 they fill the width of 284.
  SceneObject& both = AddElement(safe, "GameScorePvE", At(TOP, {0, -BAR_MIDDLE}, {284, 72}));
  auto& scores = both.Add<GameScorePvE>();
  auto addBadge = [&](const char* picture, float x) {
    SceneObject& badge = AddImage(both, "Badge", At(CENTER, {x, 0}, {136, 72}), picture).Object();
    // The left half of the badge is left to its picture. The number gets 136 - 68 - 8 = 60 units.
    return Ref(AddLabel(badge, "Score", Filling({.left = 68, .right = 8}), "0",
                        {.size = 46, .weight = FontWeight::Bold, .wraps = false, .smallest = 0.7f}));
  };
  scores.scoreYouText = addBadge("kit/score-you", -74);
  scores.scoreBotText = addBadge("kit/score-bot", 74);
  frame.gameScorePvE = scores;
}

// Unlike the score, this object has no size and sits on the upper edge itself, so the offsets of
// its labels already count from the top of the safe area. They use the same heights as
// AddScores(), which keeps the bar alike in all games.
void AddCount(SceneObject& safe, VellumoGameView& frame) {
  SceneObject& object = AddElement(safe, "GameCount", At(TOP, {}, {}));
  auto& count = object.Add<GameCount>();
  count.captionText = AddLabel(object, "Caption", At(TOP, {0, -CAPTION}, {300, 30}), "", Look::CAPTION);
  count.countText = AddLabel(object, "Count", At(TOP, {0, -FIGURE}, {300, 52}), "", Look::FIGURE);
  frame.gameCount = count;
}

// The pill is as wide as its text plus 31 on either side: a text of 100 units gives a pill of 162.
// Both the label and the pill have to fit their content, as the pill gets its width from the
// label.
void AddLevelCaption(SceneObject& safe, VellumoGameView& frame) {
  SceneObject& object = AddElement(safe, "GameLevel", At(TOP, {0, -BAR_MIDDLE}, {0, 64}));
  auto& level = object.Add<GameLevel>();
  Image& pill = AddImage(object, "Pill", At(CENTER, {}, {180, 64}), "kit/pill", Look::CARD);
  pill.Object().Add<RowLayout>(LineSettings{.padding = {.left = 31, .right = 31}});
  pill.Place().FitToContent(true, false);
  level.levelText = AddLabel(pill.Object(), "Text", At(CENTER, {}, {0, 40}), "",
                             {.size = 30, .weight = FontWeight::Bold, .lineHeight = 40});
  level.levelText->Place().FitToContent(true, false);
  level.caption = pill.Object();
  frame.gameLevel = level;
}

// The scores, the count and the level caption share the middle of the bar and would overlap if
// they were shown together. The overlay has to exist before this call, because AddLanguageSelect()
// receives it.
void AddBar(SceneObject& safe, SceneObject& overlay, VellumoGameView& frame) {
  AddScores(safe, frame);
  AddCount(safe, frame);
  AddLevelCaption(safe, frame);

  // 66 is EDGE_GAP plus half of ROUND, 24 + 42, so the button keeps the same distance from the
  // left edge as the row of buttons does from the right one.
  BButton& close = AddRoundButton(safe, "Close", At(TOP_LEFT, {66, -BAR_MIDDLE}, {ROUND, ROUND}), "close");
  close.callback.onTap.Bind(&frame, &VellumoGameView::OnCloseButtonTapped);
  frame.closeButton = close;
  KeyboardFocus::seenWhilePlaying = close.Object();
  // Includes the thickness of its cardboard.
  frame.closeButtonRect = PlaceOf(AddElement(close.Object(), "Whole", Filling({.bottom = -6})));

  // The middle of a row 400 wide is 200 from the right, so the row ends at the edge of the safe
  // area. Its padding then keeps the last button away from that edge.
  Placement corner{
      .anchorMin = TOP_RIGHT, .anchorMax = TOP_RIGHT, .position = {-200, -BAR_MIDDLE}, .size = {400, ROUND}};
  SceneObject& buttons = AddElement(safe, "Buttons", corner);
  buttons.Add<RowLayout>(LineSettings{.spacing = BUTTON_GAP, .padding = {.right = EDGE_GAP}, .align = RIGHT});
  frame.languageSelect = AddLanguageSelect(buttons, At(CENTER, {}, {124, 72}), overlay);
  // These buttons begin hidden and are hidden again by DoTeardown(), so a game that wants one has
  // to activate it each time it is loaded.
  auto addButton = [&](const char* name, const char* icon) {
    BButton& button = AddRoundButton(buttons, name, At(CENTER, {}, {ROUND, ROUND}), icon);
    button.Object().SetActive(false);
    return Ref(button);
  };
  frame.pauseButton = addButton("Pause", "pause");
  frame.restartButton = addButton("Restart", "restart");
  frame.restartButton->callback.onTap.Bind(&frame, &VellumoGameView::OnRestartButtonTapped);
}

// ---- Turns and hints ----

void AddTurnStrips(SceneObject& safe, VellumoGameView& frame) {
  auto addStrip = [&](const char* name, Color color, float awayY) {
    SceneObject& object = AddElement(safe, name, Filling());
    auto& strip = object.Add<TurnStrip>();
    strip.away = {0, awayY};
    // The middle is at (124 - 300) / 2 = -88 and the height is 424, so the paper reaches from -300
    // to 124. The part below zero covers what lies under the safe area.
    Placement bottom = Across(0, (STRIP - BEYOND) / 2, STRIP + BEYOND);
    // This object moves up when there is a banner ad, while the strip around it slides in and out.
    AddSheet(AddElement(object, "AboveBanner", Filling()), "Paper", bottom, color);
    object.SetActive(false);
    return Ref(strip);
  };
  // Away means 124 + 150 = 274 units lower. The upper edge of the paper then is at -150, outside
  // the safe area.
  frame.turnRed = addStrip("TurnRed", Look::RED.piece, -STRIP - BEYOND / 2);
  // Child 0 is "AboveBanner". The text belongs there and not on the strip itself, or it would stay
  // behind when a banner ad pushes the paper up.
  AddLabel(frame.turnRed->Object().Child(0), "Text", Across(0, 40, 46), GameViewTexts::YOUR_TURN.GetStringaTradotta(),
           {.size = 34, .weight = FontWeight::Bold});
  // The same strip upside down, and lighter than the computer's badge on top of it.
  frame.turnBlue = addStrip("TurnBlue", Look::StrongTint(Look::BLUE.piece), STRIP + BEYOND / 2);
  // The object fills the safe area, so half a turn about its middle brings the paper from the
  // lower edge to the upper one. For the same reason this strip leaves upwards.
  frame.turnBlue->Object().SetLocalAngle(180);
}

// Bubble, icon and text are siblings that stand on the same line, so each of them keeps its
// distance from the bottom when the bubble grows.
void AddToast(SceneObject& safe, VellumoGameView& frame) {
  SceneObject& object = AddElement(safe, "Toast", Filling());
  auto& toast = object.Add<ToastHint>();
  // Long messages make the bubble grow upwards.
  auto above = [](float x, float y, Vec2 size) {
    return Placement{
        .anchorMin = BOTTOM, .anchorMax = BOTTOM, .pivot = BOTTOM, .position = {x, TOAST_ABOVE + y}, .size = size};
  };
  toast.background = AddImage(object, "Bubble", above(0, 0, {TOAST_WIDTH, TOAST_HEIGHT}), "kit/toast").Place();
  // The disc is 72 high and begins at 28, which leaves 28 above it in a bubble of 128. Its left
  // edge is 20 from that of the bubble.
  Image& disc = AddImage(object, "Icon", above(56 - TOAST_WIDTH / 2, 28, {72, 72}), "kit/disc-flat", Look::PRIMARY);
  AddImage(disc.Object(), "Bulb", At(CENTER, {}, {50, 50}), "kit/icon-hint", Look::INK);
  toast.icon = disc.Place();
  // 516 wide with its middle at 44, the text reaches from -214 to 302. It begins 14 after the disc
  // and ends 18 before the edge of the bubble.
  toast.text = AddLabel(object, "Text", above(44, 24, {TOAST_WIDTH - 124, 80}), "", Look::Left(Look::BODY));
  toast.textRect = toast.text->Place();

  // Without a size of its own, the holder marks a single point. Moving it there makes the
  // fingertip point at it, wherever the picture of the hand extends.
  SceneObject& holder = AddElement(object, "Finger", At(CENTER, {}, {0, 0}));
  // The fingertip is slightly inside the lower right corner of the picture.
  Image& finger = AddImage(holder, "Hand", {.pivot = BOTTOM_RIGHT, .position = {12, -12}}, "kit/finger");
  finger.Object().Add<PointingFinger>();
  toast.pointerHolderRect = PlaceOf(holder);

  auto& transition = object.Add<BTransition>();
  // Touches pass through the hint to the game below it, so a player needn't wait for it to go.
  object.Add<CanvasGroup>().catchesTouches = false;
  transition.entryAnimation = {
      .movement = MovementAnimation{.vector = {0, -36, 0}, .parameters = {.duration = 0.25f, .curve = Look::Back()}},
      .opacity = OpacityAnimation{0, {.duration = 0.25f}},
      .sound = {.sound = {FindClip("sounds/toast")}}};
  transition.exitAnimation.opacity = OpacityAnimation{0, {.duration = 0.2f}};
  toast.transition = transition;
  object.SetActive(false);
  frame.toastHint = toast;
}

// ---- The end of a match ----

SceneObject& AddBanner(SceneObject& canvas, const char* name, std::string text, Color color, const char* picture,
                       const char* sound) {
  SceneObject& object = AddElement(canvas, name, Filling());
  auto& fade = AddDim(object, Look::DIM.WithAlpha(0.35f)).Object().Add<BTransition>();
  // Activating the banner is all that VictoryCo() does to show it. The fade, the slide with its
  // sound and the pop of the picture therefore have to start by themselves.
  fade.onEnable = true;
  fade.entryAnimation.opacity = OpacityAnimation{0, {.duration = 0.2f}};

  // A line without height at 56% of the screen. Everything in the banner is placed relative to it,
  // and they all slide in together.
  SceneObject& middle =
      AddElement(object, "Middle", {.anchorMin = {0, BANNER_MIDDLE}, .anchorMax = {1, BANNER_MIDDLE}, .size = {0, 0}});
  auto& slide = middle.Add<BTransition>();
  slide.onEnable = true;
  slide.entryAnimation.movement = {.vector = {-1100, 0, 0}, .parameters = {.duration = 0.3f, .curve = Look::Out()}};
  slide.entryAnimation.sound = {.sound = {FindClip(sound)}};
  // The picture reaches down to 30 below the middle. The sheets are added after it and hide its
  // lower part, so it seems to rise from behind them.
  SceneObject& figure = AddImage(middle, "Picture", At(CENTER, {0, 187}, {580, 435}), picture).Object();
  auto& pop = figure.Add<BTransition>();
  pop.onEnable = true;
  // The picture waits until the slide of 0.3 s is almost over, and is complete after 0.65 s. That
  // leaves more than a second to look at it before the banner's two seconds are over.
  pop.entryAnimation.scale = {.scale = {0, 0, 1},
                              .parameters = {.delay = 0.25f, .duration = 0.4f, .curve = Look::Back()}};

  // Three sheets look like one that is cut at the top and at the bottom, with a light upper edge.
  auto addSheet = [&](const char* part, float y, Color tone) -> SceneObject& {
    return AddSheet(middle, part, Across(0.5f, y, 200), tone).Object();
  };
  // Turned around, this sheet shows its cut edge at the bottom, at -160. "Light" ends at 166 and
  // "Upper" at 160, so 6 units of the light one stay visible. "Upper" has to come last, or it
  // would be covered.
  addSheet("Lower", -60, color).SetLocalAngle(180);
  addSheet("Light", 66, Lerp(color, Look::CARD, 0.4f));
  addSheet("Upper", 60, color);
  AddLabel(middle, "Text", Across(0.5f, 0, 120, 30), std::move(text), Look::DISPLAY);
  object.SetActive(false);
  return object;
}

// Red is the player in front of the screen: VictoryCo() shows "Victory" when red wins and "Defeat"
// when blue does. A draw uses neither of them. The confetti is part of the victory banner and
// appears and goes with it.
void AddBanners(SceneObject& canvas, VellumoGameView& frame) {
  frame.victory = AddBanner(canvas, "Victory", GameViewTexts::YOU_WIN.GetStringaTradotta(), Look::RED.piece,
                            "kit/pic-victory", "sounds/victory");
  AddConfetti(*frame.victory, At({0.5f, BANNER_MIDDLE}, {}, {}));
  frame.defeat = AddBanner(canvas, "Defeat", GameViewTexts::YOU_LOSE.GetStringaTradotta(), Look::BLUE.piece,
                           "kit/pic-defeat", "sounds/defeat");
}

// Shown and hidden by ShowAdBreakPopup() and HideAdBreakPopup(). It is built last and so covers
// the other parts of the canvas.
void AddAdBreakNotice(SceneObject& canvas, VellumoGameView& frame) {
  SceneObject& object = AddElement(canvas, "AdBreak", Filling());
  AddDim(object, Look::DIM);
  SceneObject& card = AddImage(object, "Card", At(CENTER, {}, {560, 132}), "kit/card", Look::CARD).Object();
  AddImage(card, "Icon", At(LEFT, {72, 0}, {64, 64}), "kit/icon-ad", Look::INK);
  AddLabel(card, "Text", Filling({.left = 124, .right = 30}), GameViewTexts::AD_BREAK.GetStringaTradotta(),
           Look::Left(Look::BODY));
  object.SetActive(false);
  frame.adBreakPopup = object;
}

}  // namespace

// The turn strips come before the bar, whose badges lie on top of them. The overlay follows the
// safe area, so what opens in it covers the bar, while banners, end screens and questions in turn
// cover the overlay.
void BuildGameFrame(SceneObject& scene, GameMenu& menu) {
  SceneObject& object = scene.AddChild("GameFrame");
  auto& frame = object.Add<VellumoGameView>();
  // Needed when a game ends: EndGameRoutine() and DoTeardown() hand control back to this menu.
  frame.menu = menu;
  SceneObject& container = object.AddChild("Container");
  frame.container = container;
  frame.redColor = Look::RED.piece;
  frame.redBackgroundColor = Look::RED.ground;
  frame.blueColor = Look::BLUE.piece;
  frame.blueBackgroundColor = Look::BLUE.ground;
  frame.ground = AddGameGround(container);

  Canvas& canvas = AddCanvas(container, "Canvas");
  canvas.order = ORDER_OVER_GAMES;
  SceneObject& safe = AddSafeArea(canvas.Object());
  AddTurnStrips(safe, frame);
  SceneObject& overlay = AddElement(canvas.Object(), "Overlay", Filling());
  overlay.Add<KeepInSafeArea>();
  AddBar(safe, overlay, frame);
  AddToast(safe, frame);
  AddBanners(canvas.Object(), frame);
  AddEndScreens(canvas.Object(), frame);
  AddQuestions(canvas.Object(), frame);
  AddAdBreakNotice(canvas.Object(), frame);
}
