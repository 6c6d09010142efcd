/*
 * Assembles the game's scene in code: Build creates the camera, canvas, board, tray, powers,
 * tutorials and popup below one root object and links them by references and events. The helpers
 * make one part each, and most return its component for further wiring. The order in Build
 * matters, because the tray needs the board, and the powers need the board, the tray and the
 * popup. During play the events carry control: solved tiles update the score, the last tile
 * records the win, and clearing a level resets the tray's view, the returning tile and the
 * tutorials.
 */
#include "Games/Separate/64_TAPMATCH/View/TapMatchScene.h"
#include "Games/Separate/64_TAPMATCH/Game.h"

#include <fmt/format.h>

#include <sstream>

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/64_TAPMATCH/TapMatchTexts.h"
#include "Games/Separate/64_TAPMATCH/View/ChapterThemes.h"
#include "Games/Separate/64_TAPMATCH/View/LevelTouchHandler.h"
#include "Games/Separate/64_TAPMATCH/View/TapMatchController.h"
#include "Games/Separate/64_TAPMATCH/View/TutorialViews.h"
#include "engine/draw/Particles.h"
#include "engine/ui/Canvas.h"
#include "shell/match/PowerButton.h"
#include "shell/match/WayOut.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PaperSheet.h"
#include "toolkit/look/PointingFinger.h"
#include "toolkit/look/PopupPanel.h"
#include "toolkit/scene/GameScaler.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/SceneBuilding.h"

namespace TapMatch {
namespace {

// In canvas units. A tile is one unit of the world.
constexpr float TILE = 80;
constexpr Vec2 SCREEN{750, 1334};
constexpr Borders AROUND_BOARD{.top = 150, .bottom = 296};
constexpr float BAR = 98, WAVE = 90;
// The upper edges of the hill and the table in the background, as fractions of its height.
constexpr float HILL = 0.6f, TABLE = 0.37f;
constexpr Vec2 TRAY{690, 122};
// Slots lie 94 apart and are 80 wide, so seven of them take 6 * 94 + 80 = 644 of the tray's 690
// units.
constexpr float TRAY_Y = 222, SLOT_STEP = 94;
constexpr float POWER = 92, POWER_STEP = 170, POWERS_Y = 84;
constexpr Vec2 BADGE{41, 36}, TOOLTIP{340, 96};
constexpr Vec2 BUBBLE{660, 128};
constexpr float GAME_OVER_HEIGHT = 836;

constexpr float PRESSED_SCALE = 1.14f, PRESS_SECONDS = 0.07f, RELEASE_SECONDS = 0.18f;
// A pressed tile lies over its neighbours.
constexpr float PRESSED_DEPTH = -9;
constexpr float SOLVE_SCALE = 1.22f, SOLVE_SECONDS = 0.28f;
constexpr float TOOLTIP_SECONDS = 3.5f;

// The drawing order within a sorting layer. Objects that a tutorial lifts to its own layer lie between the dimming and
// the pointer.
enum Order { GROUND = -1, DIMMING = GROUND, TILES, POWERS, EFFECTS, POINTER, GAME_OVER };

// Looks the clip up in this game's own folder, so "tile" means 64_TAPMATCH/sounds/tile. The
// victory and failure sounds lie elsewhere and are therefore set up in Build without this helper.
SoundParameters Sound(std::string_view name) {
  return {.sound = {FindClip(fmt::format("64_TAPMATCH/sounds/{}", name))}, .randomPitch = 0.03f};
}

// Gives an object a drawing order of its own, independent of the canvas or the tile that contains it.
void SetOrder(SceneObject& object, Order order, SortingLayer layer = SortingLayer::Default) {
  auto& group = object.Add<SortingGroup>();
  group.sortingLayer = layer;
  group.order = order;
  group.standsAlone = true;
  group.sortsByDepth = false;
}

// ---- Tiles ----

void Pose(SceneObject& tile, float scale, float depth = 0) {
  // Scale and position are both set on every call, so a state that leaves out the depth also
  // brings a pressed tile back from PRESSED_DEPTH to 0.
  tile.SetLocalScale(scale);
  tile.SetLocalPosition({0, 0, depth});
}

// Each state computes the whole pose from its progress t, from 0 to 1, and keeps nothing between
// frames. Release and fly begin at PRESSED_SCALE, where press ends, so the tile does not jump
// between them; solve begins at the resting scale of 1.
void AddTileStates(Animator& animator) {
  auto press = [](SceneObject& tile, float t) {
    Pose(tile, Lerp(1, PRESSED_SCALE, Look::Out().Evaluate(t)), PRESSED_DEPTH);
  };
  auto release = [](SceneObject& tile, float t) { Pose(tile, Lerp(PRESSED_SCALE, 1, Look::Back().Evaluate(t))); };
  auto fly = [](SceneObject& tile, float t) { Pose(tile, Lerp(PRESSED_SCALE, 1, Look::InOut().Evaluate(t))); };
  auto solve = [](SceneObject& tile, float t) {
    // The tile swells to 1.22 in the first 40 percent of the time and then shrinks to nothing. At
    // t = 0.7 the shrinking is (0.7 - 0.4) / 0.6 = 0.5 done.
    constexpr float swelling = 0.4f;
    Pose(tile, t < swelling ? Lerp(1, SOLVE_SCALE, Look::Out().Evaluate(t / swelling))
                            : Lerp(SOLVE_SCALE, 0, Look::In().Evaluate((t - swelling) / (1 - swelling))));
  };
  animator.AddState(BASE_LAYER, TILE_ACTIVE, {PRESS_SECONDS, press});
  animator.AddState(BASE_LAYER, TILE_INACTIVE, {RELEASE_SECONDS, release});
  animator.AddState(BASE_LAYER, TILE_FLY, {SOLVE_SECONDS, fly});
  animator.AddState(BASE_LAYER, TILE_SOLVE, {SOLVE_SECONDS, solve});
}

// Builds the tile that every tile set refers to. The animator sits on the Content child and not on
// the tile itself, so that the scale and depth of its poses stay apart from the position of the
// tile on the board.
TileView& AddTileTemplate(SceneObject& prefabs) {
  auto& tile = prefabs.AddChild("Tile").Add<TileView>();
  SceneObject& content = tile.Object().AddChild("Content");
  SetOrder(content, TILES);
  tile.animator = content.Add<Animator>();
  AddTileStates(*tile.animator);
  tile.body = content.AddChild("Body").Add<Sprite>(FindPicture("art/tile-match/tile"));
  tile.body->size = {TILE_PICTURE, TILE_PICTURE};
  tile.icon = content.AddChild("Icon").Add<Sprite>();
  tile.icon->size = {TILE_ICON, TILE_ICON};
  tile.icon->Object().SetLocalPosition({0, TILE_ICON_RAISE, 0});
  return tile;
}

TileSetsView& AddTileSets(SceneObject& prefabs) {
  TileView& tile = AddTileTemplate(prefabs);
  auto& views = prefabs.AddChild("TileSets").Add<TileSetsView>();
  // Chapters count from 1 in the order of CHAPTER_THEMES. AddBackgrounds counts in the same way,
  // so a tile set and the background of its chapter get the same name.
  for (int chapter = 1; const ChapterTheme& theme : CHAPTER_THEMES) {
    TileSetView& set = views.AddTileSetView(ChapterName(chapter++));
    set.tileTemplate = tile;
    // The theme lists its icons in one string, separated by white space.
    std::istringstream icons{std::string(theme.icons)};
    for (std::string icon; icons >> icon;) {
      // The count is taken before the icon is added, so the first MANDATORY_ICONS icons of a theme
      // are mandatory and the rest optional. The order of the icons in the theme therefore
      // matters.
      bool isMandatory = set.tileSet.TotalIconsCount() < ChapterTheme::MANDATORY_ICONS;
      set.AddIcon(FindPicture(fmt::format("art/pictures/{}/{}", theme.folder, icon)),
                  isMandatory ? TileSetView::Use::Mandatory : TileSetView::Use::Optional);
    }
  }
  return views;
}

// ---- Board and tray ----

// The backgrounds cover the frame's paper, and let touches through to the tiles.
SceneObject& AddBackgrounds(SceneObject& area) {
  // A negative border reaches outwards: the backgrounds go 200 units below the safe area, so that
  // the table also fills the strip beneath it.
  SceneObject& backgrounds = AddElement(area, "LevelBackgrounds", Filling({.bottom = -200}));
  backgrounds.Add<CanvasGroup>().catchesTouches = false;
  for (int chapter = 1; const ChapterTheme& theme : CHAPTER_THEMES) {
    SceneObject& sheets = AddElement(backgrounds, ChapterName(chapter++), Filling());
    // Each sheet ends just under the wavy edge of the next, so that little is drawn twice.
    auto between = [](float bottom, float top, float fromTop = 0) {
      // The anchors give the band as fractions of the height, and the negative border lets it hang
      // WAVE units lower. The hill, for example, spans 0.37 to 0.6 of the height and continues 90
      // units below that.
      Placement band = Filling({.top = fromTop, .bottom = -WAVE});
      band.anchorMin.y = bottom;
      band.anchorMax.y = top;
      return band;
    };
    AddSheet(sheets, "Sky", between(HILL, 1, BAR), Look::Tint(theme.ground));
    AddSheet(sheets, "Hill", between(TABLE, HILL), Lerp(Look::CARD, theme.ground, 0.48f), PaperSheet::Edge::Mirrored);
    AddSheet(sheets, "Table", between(0, TABLE), Look::StrongTint(theme.ground));
    // The sheets of every chapter are built inactive, as they all cover the same area.
    sheets.SetActive(false);
  }
  return backgrounds;
}

LevelView& AddBoard(SceneObject& root, SceneObject& area) {
  auto& board = root.AddChild("Board").Add<LevelView>();
  board.contentChild = board.Object().AddChild("Content");
  board.levelBackgrounds = AddBackgrounds(area);
  board.uiCanvasGameObject = area.Parent();
  // BoardPlace draws nothing. It marks the room for the tiles, which leaves 150 units free above
  // and 296 below for the bar, the tray and the powers.
  board.uiPositionGameObject = AddElement(area, "BoardPlace", Filling(AROUND_BOARD));
  // Must agree with the camera in Build, which is set up with the same TILE units of canvas to one
  // unit of the world.
  board.canvasPixelsPerUnit = TILE;
  board.tileSelectedSounds = Sound("tile");
  board.tileSelectedSounds.randomPitch = 0.08f;
  board.layerFlyInAudioClip = Sound("layer");
  return board;
}

LevelStackController& AddTray(SceneObject& area, LevelView& board, SceneObject& prefabs) {
  SceneObject& tray = AddImage(area, "Tray", At(BOTTOM, {0, TRAY_Y}, TRAY), "kit/card", Look::CARD).Object();
  auto& view = tray.Add<LevelStackView>();
  for (int i = 0; i < LevelStack::SIZE; ++i) {
    // Integer division centres the row when SIZE is odd: with 7 slots, i - 3 runs from -3 to 3 and
    // the places from -282 to 282. An even SIZE would put the row half a step to the left.
    Vec2 place{float(i - LevelStack::SIZE / 2) * SLOT_STEP, 3};
    SceneObject& slot = AddElement(tray, "Slot", At(CENTER, place, {TILE, TILE}));
    AddImage(slot, "Well", Filling({1, 2, 1, -3}), "kit/round-24", Look::LINE);
    view.slots.emplace_back(slot);
  }
  view.itemHolderChild = tray.AddChild("LevelStackItemHolder");
  // The tray's view is emptied together with the board, so that the next level finds its slots
  // free.
  board.OnClear.Bind(&view, &LevelStackView::Clear);

  auto& controller = tray.Add<LevelStackController>();
  controller.levelView = board;
  controller.stackView = view;
  controller.solveTileAudioClip = Sound("triple");
  // The sparkle and the scraps are made among the templates, and the controller gets them as
  // prefabs.
  controller.tilesSolvedAnimationPrefab = AddParticles(prefabs, "Sparkle", Effects::Sparkle(), EFFECTS).Object();
  ParticleStyle scraps = Effects::Pop();
  scraps.colors = {Look::PRIMARY, Look::RED.piece, Look::BLUE.piece, Look::CARD};
  scraps.burst = 9;
  controller.tileVanishPrefab = AddParticles(prefabs, "Scraps", scraps, EFFECTS).Object();
  return controller;
}

Label& AddLevelNumber(SceneObject& area) {
  SceneObject& pill = AddImage(area, "LevelInfo", At(TOP_RIGHT, {-24, -64}, {0, 64}), "kit/pill", Look::CARD).Object();
  // The pill is as wide as its content. With the pivot at its right edge it grows to the left, and
  // its distance of 24 from the edge of the screen stays the same for long numbers.
  PlaceOf(pill).SetPivot(RIGHT);
  pill.Add<RowLayout>(LineSettings{.spacing = 9, .padding = {.left = 26, .right = 26}});
  PlaceOf(pill).FitToContent(true, false);
  auto addWord = [&](std::string text) -> Label& {
    Label& word =
        AddLabel(pill, "Text", At(CENTER, {}, {0, 40}), std::move(text), Look::Style(30, 40, FontWeight::Bold));
    word.Place().FitToContent(true, false);
    return word;
  };
  addWord(TapMatchTexts::LEVEL.GetStringaTradotta());
  // This label stays empty until OnFirstFrame of the controller fills in the level number.
  return addWord("");
}

// ---- Powers ----

Placement PlaceOfPower(Power::Type type) {
  // The type's value gives the column: the type with value 1 stands in the middle, and its
  // neighbours 170 units to the left and right. AddPowerTutorial points at the button by copying
  // this placement.
  return At(BOTTOM, {float(int(type) - 1) * POWER_STEP, POWERS_Y}, {POWER, POWER});
}

// The chapter and the position in it, such as "2 - 2".
std::string UnlockText(int levelNumber) {
  // Meant for levels of the first two chapters. If the first chapter had 10 levels, level 10 would
  // give "1 - 10" and level 12 would give "2 - 2".
  int firstChapter = Chapter::LevelsCount(1);
  return levelNumber <= firstChapter ? fmt::format("1 - {}", levelNumber)
                                     : fmt::format("2 - {}", levelNumber - firstChapter);
}

Animator& AddTooltip(SceneObject& locked, int unlockLevelNumber) {
  // The pivot at the bottom and the anchor at the top let the tooltip stand 21 units above the
  // button.
  Placement above{.anchorMin = TOP, .anchorMax = TOP, .pivot = BOTTOM, .position = {0, 21}, .size = TOOLTIP};
  SceneObject& tooltip = AddImage(locked, "Tooltip", above, "kit/toast").Object();
  AddLabel(tooltip, "Caption", Across(0.5f, 17, 40, 16),
           TapMatchTexts::UNLOCKED_IN.Format(std::to_string(unlockLevelNumber)), Look::LABEL);
  AddLabel(tooltip, "Text", Across(0.5f, -19, 30), UnlockText(unlockLevelNumber), Look::CAPTION, Look::INK_SOFT);
  tooltip.Add<CanvasGroup>().catchesTouches = false;
  // Without a size the tooltip is invisible until its state is played, so it needs no switching on
  // and off.
  tooltip.SetLocalScale(0);
  auto pop = [](SceneObject& bubble, float t) {
    // Two ramps are multiplied: the first grows the bubble during the first 13 percent of the
    // time, about 0.46 of 3.5 seconds, and the second shrinks it during the last 13 percent. In
    // between both arguments exceed 1, where the curves have to keep their end value.
    constexpr float part = 0.13f;
    bubble.SetLocalScale(Look::Back().Evaluate(t / part) * Look::Out().Evaluate((1 - t) / part));
  };
  auto& animator = tooltip.Add<Animator>();
  animator.AddState(BASE_LAYER, POWER_BUTTON_TOOLTIP, {TOOLTIP_SECONDS, pop});
  return animator;
}

// The badges for the amount, the free use and the ad all lie at the same place, so no more than
// one of them may be active at a time. The two ad badges differ only in the faded icon, which
// stands for an ad that is not ready.
void AddBadges(PowerView& view) {
  SceneObject& available = *view.availableChild;
  auto addBadge = [&](const char* name, float width) -> SceneObject& {
    return AddImage(available, name, At(CENTER, BADGE, {width, 40}), "kit/badge").Object();
  };
  view.availableValueChild = addBadge("Value", 47);
  view.availableValueText = AddLabel(*view.availableValueChild, "Text", Filling(), "", Look::CAPTION);
  view.availableFreeChild = addBadge("Free", 98);
  AddLabel(*view.availableFreeChild, "Text", Filling(), TapMatchTexts::FREE.GetStringaTradotta(), Look::CAPTION);
  view.availableAddChild = addBadge("Add", 47);
  AddImage(*view.availableAddChild, "Icon", At(CENTER, {}, {28, 28}), "kit/icon-ad", Look::INK);
  view.availableAddNoVideoChild = addBadge("AddNoVideo", 47);
  AddImage(*view.availableAddNoVideoChild, "Icon", At(CENTER, {}, {28, 28}), "kit/icon-ad", Look::INK.WithAlpha(0.3f));

  SceneObject& lock =
      AddImage(*view.lockedChild, "Lock", At(CENTER, BADGE, {44, 44}), "kit/disc-flat", Look::SAND).Object();
  AddImage(lock, "Icon", At(CENTER, {}, {30, 30}), "kit/icon-lock", Look::INK);
}

// Available and Locked both fill the button and are alternatives. The tooltip hangs below Locked,
// so it can only be seen while the power is locked.
PowerView& AddPowerView(SceneObject& parent, const char* name, Power::Type type, const char* icon,
                        PowerController& controller) {
  BButton& button = AddHelpButton(parent, name, PlaceOfPower(type), icon);
  SetOrder(button.Object(), POWERS);
  auto& view = button.Object().Add<PowerView>(type);
  view.button = button;
  view.controller = controller;
  button.callback.onTap.Bind(&view, &PowerView::ButtonPressed);
  view.availableChild = AddElement(button.Object(), "Available", Filling());
  view.lockedChild = AddElement(button.Object(), "Locked", Filling());
  AddBadges(view);
  // GetPower relies on the type that was handed over when the view was added.
  view.animator = AddTooltip(*view.lockedChild, view.GetPower().unlockLevelNumber);
  return view;
}

template <class Controller>
Controller& AddPowerController(LevelStackController& tray, std::string_view sound) {
  auto& controller = tray.Object().Add<Controller>();
  // Taken from the tray, so AddTray must have linked the tray with the board before.
  controller.levelView = tray.levelView;
  controller.stackController = tray;
  controller.sound = Sound(sound);
  return controller;
}

// ---- What lies over the game ----

template <class Tutorial>
Tutorial& AddTutorial(TutorialsView& owner, TapMatchController& game, int levelNumber, const StringaTradotta& text,
                      const Placement& bubblePlace) {
  SceneObject& object = AddElement(owner.Object(), fmt::format("Tutorial{}", levelNumber), Filling());
  auto& tutorial = object.Add<Tutorial>();
  tutorial.owner = owner;
  // Copied at this moment, so Build has to set the game's levelView before it adds any tutorial.
  tutorial.levelView = game.levelView;
  tutorial.levelNumber = levelNumber;
  game.OnBeforePlay.Bind(&tutorial, &TutorialView::OnBeforePlay);

  SceneObject& stepObject = AddElement(object, "Step1", Filling());
  stepObject.Add<CanvasGroup>();
  SetOrder(stepObject, DIMMING, SortingLayer::Tutorials);
  // The step is built hidden, with its dimming, bubble and pointer below it, so that activating
  // this one object shows them all.
  stepObject.SetActive(false);
  auto& step = stepObject.Add<TutorialStepView>();
  tutorial.step = step;
  AddDim(stepObject, Look::DIM);

  SceneObject& bubble = AddImage(stepObject, "SpeechBubble", bubblePlace, "kit/toast").Object();
  AddLabel(bubble, "Text", Filling({30, 12, 30, 12}), text.GetStringaTradotta(), Look::Style(34, 44, FontWeight::Bold));
  auto appear = [](SceneObject& o, float t) { o.SetLocalScale(Lerp(0.8f, 1, Look::Back().Evaluate(t))); };
  // Starts at the full scale with which the appearing ends, and goes down to 0.
  auto disappear = [](SceneObject& o, float t) { o.SetLocalScale(1 - Look::In().Evaluate(t)); };
  step.animator = bubble.Add<Animator>();
  step.animator->AddState(BASE_LAYER, SPEECH_BUBBLE_APPEAR, {0.3f, appear});
  step.animator->AddState(BASE_LAYER, SPEECH_BUBBLE_DISAPPEAR, {0.25f, disappear});

  // A point without size in the middle of the screen. The hands are placed relative to it, so
  // moving the holder moves the pointing hand with it.
  step.pointerHolder = AddElement(stepObject, "PointerHolder", At(CENTER, {}, {}));
  step.pointerHolder->Add<CanvasGroup>().catchesTouches = false;
  SetOrder(*step.pointerHolder, POINTER, SortingLayer::Tutorials);
  return tutorial;
}

void AddFirstTutorial(TutorialsView& owner, TapMatchController& game) {
  auto& tutorial = AddTutorial<SolveTriplesTutorialView>(owner, game, int(TutorialLevel::SolveTriple),
                                                         TapMatchTexts::TAP_THREE, At(CENTER, {0, 320}, BUBBLE));
  // Touches must reach the board, so this button is only pressed by the Escape key.
  SceneObject& step = tutorial.step->Object();
  step.Get<CanvasGroup>()->catchesTouches = false;
  step.Add<BButton>().callback.onTap.Bind(&*tutorial.step, &TutorialStepView::LeaveGame);
  step.Add<WayOut>();
  SceneObject& hand =
      AddImage(*tutorial.step->pointerHolder, "Hand", At(CENTER, {-2, 0}, {96, 133}), "kit/finger-up").Object();
  hand.SetLocalAngle(35);
  hand.Add<PointingFinger>();
}

void AddPowerTutorial(TutorialsView& owner, TapMatchController& game, PowerView& view, const StringaTradotta& text) {
  auto& tutorial = AddTutorial<PowerTutorialView>(owner, game, view.GetPower().unlockLevelNumber, text,
                                                  At(BOTTOM, {0, 390}, BUBBLE));
  tutorial.powerView = view;
  SceneObject& holder = *tutorial.step->pointerHolder;
  // The button's placement also fits here because Powers and Step1 both fill the same area. If one
  // of the two got borders, the hand would miss the button.
  PlaceOf(holder).SetPlacement(PlaceOf(view.Object()).GetPlacement());
  Placement pointing{.pivot = BOTTOM_RIGHT, .position = {-22, 16}, .size = {146, 123}};
  AddImage(holder, "Hand", pointing, "kit/finger").Object().Add<PointingFinger>();
}

TapMatchGameOver& AddGameOver(SceneObject& canvas) {
  auto [popup, panel] = AddPopupPanel(canvas, "GameOver", GAME_OVER_HEIGHT, Overlay::Comes::Unasked);
  SetOrder(popup, GAME_OVER, SortingLayer::Tutorials);
  // Stays hidden until Open makes it appear. Continue also uses the active state to tell whether
  // the player is still being asked.
  popup.SetActive(false);
  auto& gameOver = popup.Add<TapMatchGameOver>();
  gameOver.transizione = popup.Get<Transizione>();
  AddPopupHead(panel, PopupHead::High, CHAPTER_THEMES.front().ground);
  AddImage(panel, "Picture", InPanel(0, 12, {384, 288}), "kit/pic-life");
  AddLabel(panel, "Title", InPanel(0, 366, {558, 64}), TapMatchTexts::TRAY_IS_FULL.GetStringaTradotta(), Look::TITLE);
  AddLabel(panel, "Text", InPanel(0, 442, {500, 80}), TapMatchTexts::WATCH_AD.GetStringaTradotta(), Look::BODY,
           Look::INK_SOFT);

  BButton& saveMe = AddPaperButton(panel, "SaveMe", InPanel(0, 572, {506, 104}),
                                   TapMatchTexts::GO_ON.GetStringaTradotta(), Look::PRIMARY, "ad");
  saveMe.lockButtonAfterInteraction = true;
  saveMe.callback.onTap.Bind(&gameOver, &TapMatchGameOver::SaveMePressed);
  BButton& giveUp = AddPaperButton(panel, "GiveUp", InPanel(0, 708, {322, 80}),
                                   TapMatchTexts::GIVE_UP.GetStringaTradotta(), Look::SAND);
  giveUp.callback.onTap.Bind(&gameOver, &TapMatchGameOver::ClosePressed);
  // Lets the Escape key press this button, so leaving the popup by key counts as giving up.
  giveUp.Object().Add<WayOut>();
  return gameOver;
}

// Needs game.gameOver, game.levelView and the tutorials, and so comes late in Build. All three
// powers work on the same tray and board.
void AddPowers(SceneObject& area, TutorialsView& tutorials, TapMatchController& game, LevelStackController& tray) {
  auto& back = AddPowerController<BackPowerController>(tray, "back");
  auto& complete = AddPowerController<CompletePowerController>(tray, "complete");
  auto& reshuffle = AddPowerController<ReshufflePowerController>(tray, "reshuffle");
  // Both refer to the one controller that takes tiles back, so they can take its move into account
  // while a tile is still returning.
  complete.back = reshuffle.back = back;
  game.gameOver->completePower = complete;

  SceneObject& buttons = AddElement(area, "Powers", Filling());
  // Inactive at first and handed to the board as its powerButtons, since the first levels are
  // played without powers.
  buttons.SetActive(false);
  game.levelView->powerButtons = buttons;
  // A tile that is still flying back belongs to the level being cleared and must not affect the
  // next one.
  game.levelView->OnClear.Bind(&back, &BackPowerController::ForgetReturning);
  using enum Power::Type;
  AddPowerTutorial(tutorials, game, AddPowerView(buttons, "BackPower", Back, "undo", back), TapMatchTexts::TAKES_BACK);
  AddPowerTutorial(tutorials, game, AddPowerView(buttons, "CompletePower", Complete, "wand", complete),
                   TapMatchTexts::COMPLETES);
  AddPowerTutorial(tutorials, game, AddPowerView(buttons, "ReshufflePower", Reshuffle, "shuffle", reshuffle),
                   TapMatchTexts::RESHUFFLES);
}

}  // namespace

void Build(SceneObject& root) {
  // 750 / 80 makes the view 9.375 world units wide, so that one unit of the world is as wide as a
  // TILE on the canvas.
  AddGameCamera(root, SCREEN.x / TILE, SCREEN.x / SCREEN.y);
  auto& game = root.Add<TapMatchController>();
  Canvas& canvas = AddCanvas(root, "Canvas");
  canvas.order = GROUND;
  SceneObject& area = AddSafeArea(canvas.Object());
  SceneObject& prefabs = AddTemplates(root);

  LevelView& board = AddBoard(root, area);
  board.OnLevelFinished.Bind(&game, &TapMatchController::OnLevelFinished);
  LevelStackController& tray = AddTray(area, board, prefabs);
  // The score is the number of tiles left, so it is refreshed whenever tiles have been solved.
  tray.TilesSolved.Bind(&game, &TapMatchController::UpdateScore);
  tray.LastTileTaken.Bind(&game, &TapMatchController::OnLastTileTaken);
  auto& touches = board.Object().Add<LevelTouchHandler>();
  touches.levelView = board;
  touches.stackController = tray;

  game.levelView = board;
  game.tileSetsView = AddTileSets(prefabs);
  game.levelInfoValueText = AddLevelNumber(area);
  game.gameOver = AddGameOver(canvas.Object());
  // The controller opens the popup and the popup reports giving up to the controller, so each
  // needs the other.
  game.gameOver->controller = game;
  auto& tutorials = AddElement(area, "Tutorials", Filling()).Add<TutorialsView>();
  // A lesson refers to tiles of the current level and has to end when these go.
  board.OnClear.Bind(&tutorials, &TutorialsView::Cancel);
  AddPowers(area, tutorials, game, tray);
  AddFirstTutorial(tutorials, game);

  // The board stays hidden until OnFirstFrame has put a level on it.
  board.Show(false);

  game.winEffect = AddParticles(board.Object(), "Confetti", Effects::Confetti(), EFFECTS).Object();
  game.winEffect->SetLocalScale(1.6f);
  // OnLevelFinished activates the confetti after a win.
  game.winEffect->SetActive(false);
  game.winSound = {.sound = {FindClip("sounds/victory")}};
  game.fullSound = {.sound = {FindClip("sounds/failure")}};
}

}  // namespace TapMatch
