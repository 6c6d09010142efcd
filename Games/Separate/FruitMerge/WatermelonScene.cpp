/*
 * Builds the scene of the fruit merging game in code. Build creates the camera, the game
 * component, the background, the box with its fruit templates, the aim line, the panels, the
 * buttons and the sounds, and hands them to the WatermelonGame, which then runs the play. Many
 * lengths are given in canvas units and divided by UNIT wherever the object lives in the world.
 * The helpers add their objects under the parent they get, and those that also take the game fill
 * in its fields.
 */
#include "Games/Separate/FruitMerge/Game.h"

#include <fmt/format.h>

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/FruitMerge/FruitMergeTexts.h"
#include "Games/Separate/FruitMerge/WatermelonGame.h"
#include "engine/ui/Canvas.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Watermelon {
namespace {

// The inner width of the box, in world units and in canvas units.
constexpr float INNER_WIDTH = 16.7f, INNER_WIDTH_ON_CANVAS = 696;
// The upper edge of the bottom wall, in world units. The aim line ends here too, through
// verticalDottedLineEndY.
constexpr float FLOOR = -13.6f;
// Canvas units per world unit, about 41.7. Dividing by it turns a canvas length into a world
// length: 750 becomes about 18.
constexpr float UNIT = INNER_WIDTH_ON_CANVAS / INNER_WIDTH;
// How far the box's picture extends below the floor.
constexpr float BELOW_FLOOR = 36 / UNIT;

// The width of the view on a 9:16 screen. Wider screens show more at the sides.
constexpr float SEEN_WIDTH = 750 / UNIT, WIDEST_ASPECT = 0.5625f;
constexpr float CAMERA_Y = -0.19f;
// The upper end of the area for the buttons and the score above the box.
constexpr float TOP_OF_PLAY = 14.9f;

// The walls are thick and high enough that nothing can get through or over them.
constexpr float WALL = 10, WALL_HEIGHT = 80;

constexpr float BOUNCINESS = 0.05f;

// The sizes of the pictures for a fruit of size 1. There is some empty space around the fruit and its shadow.
constexpr float FRUIT_PICTURE = 256 / 240.f, SHADOW_PICTURE = 1.2f;

// Indexed by kind, so there must be at least KIND_COUNT entries.
constexpr std::array COLORS{Hex(0xF4565E), Hex(0x8FA0F7), Hex(0xF78BB4), Hex(0xFFB38F), Hex(0xA5D957), Hex(0xFFA245),
                            Hex(0xF45A50), Hex(0xEE629F), Hex(0xFFCE45), Hex(0xBFE58A), Hex(0xFC7365)};

constexpr float AIM_DOT_SPACING = 24 / UNIT, PREVIEW_SPACING = 79 / UNIT;

constexpr float BAR_Y = FLOOR - 64 / UNIT, BAR_GAP = 23 / UNIT;

// Later values are drawn in front. PANELS has to stay below QUEUE, because the fruits get QUEUE as
// their queueOrder and would otherwise vanish behind the paper. QUEUE is 9, so BUTTONS is 18.
enum Order { GROUND, BOX, LINE, SHADOWS, DOTS, FRUITS, HOLDER, EFFECTS, PANELS, QUEUE, BUTTONS = 2 * QUEUE };

std::string FruitPicture(int kind) { return fmt::format("art/fruit-merge/fruit-{:02}", kind); }

// Makes the template for one kind at size 1. The circle has a radius of 0.5, so the scale of a
// fruit object is also its diameter.
Fruit& AddFruit(SceneObject& templates, int kind, std::shared_ptr<PhysicsMaterial> material) {
  SceneObject& object = templates.AddChild(fmt::format("Fruit{}", kind));
  auto& fruit = object.Add<Fruit>();
  fruit.rigidBody = object.Add<Body2D>();
  fruit.collider = fruit.activeCollider = object.Add<Collider2D>(Shape2D::Circle(0.5f));
  fruit.collider->material = std::move(material);
  auto& sprite = object.Add<Sprite>(FindPicture(FruitPicture(kind)));
  sprite.size = {FRUIT_PICTURE, FRUIT_PICTURE};
  sprite.order = FRUITS;
  fruit.spriteRenderer = sprite;
  fruit.shadowSpriteRenderer = AddSprite(object, "Shadow", "art/fruit-merge/shadow",
                                         {.size = {SHADOW_PICTURE, SHADOW_PICTURE}, .order = SHADOWS});
  fruit.dotColor = COLORS[kind];
  fruit.queueOrder = QUEUE;

  // Larger kinds splash more: kind 0 bursts into 10 pieces, kind 10 into 20.
  ParticleStyle splash{.pictures = {FindPicture("art/shared/drop"), FindPicture("art/shared/circle")},
                       .colors = {COLORS[kind], Look::Tint(COLORS[kind])},
                       .burst = 10 + kind,
                       .radius = 0.4f,
                       .fromEdge = true,
                       .speed = {0.8f, 2},
                       .drag = 3,
                       .life = {0.35f, 0.6f},
                       .size = {0.08f, 0.2f},
                       .turning = {-90, 90}};
  // The splash is a sibling of the fruit, not its child, so scaling or removing the fruit does not
  // affect it.
  fruit.mergeEffect = AddParticles(templates, "Splash", splash, EFFECTS);
  return fruit;
}

// The area is given by its lower left corner and its size. The collider's box is centred on its
// object, which is why the wall is moved to the middle of the area.
Collider2D& AddWall(SceneObject& parent, const char* name, Rect area, std::shared_ptr<PhysicsMaterial> material) {
  SceneObject& wall = parent.AddChild(name);
  wall.SetLocalPosition(area.Center());
  auto& collider = wall.Add<Collider2D>(Shape2D::Box(area.Size()));
  collider.material = std::move(material);
  return collider;
}

FruitBox& AddBox(SceneObject& root) {
  SceneObject& object = root.AddChild("Box");
  auto& box = object.Add<FruitBox>();
  // The templates of all kinds share this one material, so changing it changes them together. The
  // three walls share another one with default values.
  box.fruitPhysicsMaterial = std::make_shared<PhysicsMaterial>(PhysicsMaterial{.bounciness = BOUNCINESS});
  box.wallPhysicsMaterial = std::make_shared<PhysicsMaterial>();
  float side = INNER_WIDTH / 2;
  // The inner faces are at x -8.35 and 8.35. The side walls begin 10 below the floor and reach up
  // to y 56.4, and the bottom wall is twice as wide as the box, so the walls overlap in the
  // corners and leave no gap there.
  box.leftWall = AddWall(object, "Left", {-side - WALL, FLOOR - WALL, WALL, WALL_HEIGHT}, box.wallPhysicsMaterial);
  box.rightWall = AddWall(object, "Right", {side, FLOOR - WALL, WALL, WALL_HEIGHT}, box.wallPhysicsMaterial);
  box.bottomWall = AddWall(object, "Bottom", {-2 * side, FLOOR - WALL, 4 * side, WALL}, box.wallPhysicsMaterial);

  // With the pivot in the middle of the lower edge, the picture is placed by its bottom, 36 canvas
  // units below the floor.
  AddSprite(object, "Picture", "art/fruit-merge/box", {.unit = UNIT, .order = BOX, .place = {0, FLOOR - BELOW_FLOOR}})
      .pivot = {0.5f, 0};

  SceneObject& templates = AddTemplates(object);
  // The templates are added in order of kind, so the position in box.fruits is the kind.
  for (int kind = 0; kind < KIND_COUNT; ++kind) {
    box.fruits.emplace_back(AddFruit(templates, kind, box.fruitPhysicsMaterial));
  }
  box.outOfBoundsWarningCircle = AddSprite(templates, "Warning", "art/shared/ring",
                                           {.size = {1.25f, 1.25f}, .color = Look::ERROR, .order = EFFECTS});
  return box;
}

SceneObject& AddTopLine(SceneObject& root) {
  constexpr float DASH = 46 / UNIT;
  constexpr int COUNT = 15;
  SceneObject& line = root.AddChild("TopLine");
  for (int i = 0; i < COUNT; ++i) {
    // Centres the row on x 0: dash 0 is 7 spacings to the left, dash 7 in the middle and dash 14
    // is 7 spacings to the right, about 7.73 world units from the centre. The height comes from
    // the line object alone, so moving that object moves the whole row.
    Vec2 place{(float(i) - float(COUNT - 1) / 2) * DASH, 0};
    AddSprite(line, "Dash", "art/fruit-merge/top-line", {.unit = UNIT, .order = LINE, .place = place});
  }
  return line;
}

// Shows which fruits merge into which, from left to right.
void AddEvolutionBar(SceneObject& root) {
  SceneObject& bar = root.AddChild("EvolutionBar");
  // x is the left edge of the next fruit, but pictures are placed by their centre, hence the half
  // size added below. Diameters grow from 20 to 62 canvas units. For eleven kinds they add up to
  // 451, and with ten gaps of 23 and the margin of 7 the bar takes 688 of the 696 units available.
  float x = -INNER_WIDTH / 2 + 7 / UNIT;
  for (int kind = 0; kind < KIND_COUNT; ++kind) {
    float size = (20 + 4.2f * float(kind)) / UNIT;
    AddSprite(bar, "Fruit", FruitPicture(kind), {.size = {size, size}, .order = BOX, .place = {x + size / 2, BAR_Y}});
    x += size + BAR_GAP;
  }
}

void AddHolder(SceneObject& root, WatermelonGame& game) {
  // Both pictures share one size and place, so showing one instead of the other causes no jump.
  constexpr SpriteStyle HANDS{.size = {220 / UNIT, 168.7f / UNIT}, .order = HOLDER};
  game.holder = root.AddChild("Holder");
  game.closedHands = AddSprite(*game.holder, "Closed", "art/fruit-merge/holder", HANDS).Object();
  game.openHands = AddSprite(*game.holder, "Open", "art/fruit-merge/holder-open", HANDS).Object();
}

SceneObject& AddPanelArea(SceneObject& root, const char* name, Order order) {
  Canvas& canvas = AddCanvas(root, name);
  canvas.order = order;
  // Callers get the safe area inside the canvas, not the canvas itself, so what they add keeps
  // clear of notches and rounded corners.
  return AddSafeArea(canvas.Object());
}

// The fruits themselves are in the world, in front of the panel.
void AddPreviewPanels(SceneObject& area, WatermelonGame& game) {
  constexpr float HEIGHT = 92, PER_FRUIT = PREVIEW_SPACING * UNIT, Y = -182, RIGHT = 24;
  for (int count = 1; count <= 3; ++count) {
    float label = count == 1 ? 108 : 0;
    // The widths are 98, 177 and 256. The middle moves left by half the width, so each panel ends
    // 24 units from the right edge.
    float width = PER_FRUIT * float(count) + 19;
    Vec2 middle{-RIGHT - width / 2, Y};
    SceneObject& panel = AddElement(area, "Next", At(TOP_RIGHT, middle, {width, HEIGHT}));
    // Only the panel for a single fruit has a caption. Its paper reaches 108 units further left
    // than the element, so the caption gets room without shifting the fruit's place.
    AddImage(panel, "Paper", Filling({.left = -label}), "kit/card", Look::CARD).catchesTouches = false;
    if (label > 0) {
      AddLabel(panel, "Text", At(LEFT, {-label / 2 + 6, 0}, {label, HEIGHT}),
               FruitMergeTexts::NEXT.GetStringaTradotta(), Look::CAPTION)
          .catchesTouches = false;
    }
    game.nextPreviewFruitParents[count - 1] = panel;
  }
}

void AddButtons(SceneObject& area, WatermelonGame& game) {
  game.undoButton = AddPowerButton(area, "Undo", At(TOP_LEFT, {66, -182}, {84, 84}), "undo");
  game.undoButton->button->callback.onTap.Bind(&game, &WatermelonGame::OnUndoButtonClick);
  game.sweepButton = AddPowerButton(area, "Sweep", At(TOP_LEFT, {168, -182}, {84, 84}), "hint");
  game.sweepButton->button->callback.onTap.Bind(&game, &WatermelonGame::OnSweepSmallFruitsClick);
  game.redoButton = AddPowerButton(area, "Redo", At(TOP_LEFT, {66, -282}, {84, 84}), "redo");
  game.redoButton->button->callback.onTap.Bind(&game, &WatermelonGame::OnRedoButtonClick);
  game.redoButton->HideNumberAndAd();
  game.redoButton->Object().SetActive(false);
  game.reportIssueButton = AddRoundButton(area, "ReportIssue", At(TOP_LEFT, {168, -282}, {84, 84}), "warning");
  game.reportIssueButton->callback.onTap.Bind(&game, &WatermelonGame::OnReportIssueButtonClick);
  game.reportIssueButton->Object().SetActive(false);
  // The redo and report buttons are left out of besideHolder.
  for (const Ref<PowerButton>& button : {game.undoButton, game.sweepButton}) {
    game.besideHolder.emplace_back(button->Object().Add<CanvasGroup>());
  }
  // The sweep button was made with another icon. That one is hidden and a broom takes its place,
  // once in the normal look and once, at 35% opacity, in the inactive look. There the old icon is
  // found by its name, so a child called Icon must exist.
  auto* look = game.sweepButton->Object().Get<PaperButton>();
  look->icon->Object().SetActive(false);
  AddImage(*look->content, "Broom", At(CENTER, {}, {68, 68}), "art/fruit-merge/broom").catchesTouches = false;
  SceneObject& usedUp = *game.sweepButton->inactive;
  usedUp.Find("Icon")->SetActive(false);
  AddImage(usedUp, "Broom", At(CENTER, {}, {68, 68}), "art/fruit-merge/broom", Color().WithAlpha(0.35f));

  Image& banner = AddImage(area, "BoardFull", At(CENTER, {0, 120}, {520, 120}), "kit/card", Look::CARD);
  AddLabel(banner.Object(), "Text", Filling({.left = 24, .right = 24}),
           FruitMergeTexts::BOX_IS_FULL.GetStringaTradotta(), Look::HEADING);
  game.boardFull = banner.Object();
  game.boardFull->SetActive(false);
}

}  // namespace

void Build(SceneObject& root) {
  Camera& camera = AddGameCamera(root, SEEN_WIDTH, WIDEST_ASPECT);
  camera.Object().SetLocalPosition({0, CAMERA_Y, -10});
  auto& game = root.Add<WatermelonGame>();
  game.hintsHoldTheGame = true;
  game.mainCamera = camera;
  // The panels' widths are computed from the same spacing, so both must change together to keep
  // the fruits on their paper.
  game.usualTuning.previewFruitSpacing = PREVIEW_SPACING;
  game.bannerSpace = camera.Object().Add<BannerSpace>();
  game.bannerSpace->top = TOP_OF_PLAY;
  // Ends 32 canvas units below the middle of the evolution bar, at about y -15.9. The largest
  // fruit in the bar has a radius of 31, so it just fits.
  game.bannerSpace->bottom = BAR_Y - 32 / UNIT;

  Canvas& ground = AddCanvas(root, "Ground");
  ground.order = GROUND;
  AddImage(ground.Object(), "Hills", Filling(), "art/fruit-merge/ground").catchesTouches = false;

  game.box = AddBox(root);
  game.lineShowingTop = AddTopLine(root);
  AddEvolutionBar(root);
  AddHolder(root, game);

  auto& line = root.AddChild("AimLine").Add<VerticalDottedLine>();
  line.ySpacing = AIM_DOT_SPACING;
  line.dotPrefab = AddSprite(AddTemplates(line.Object()), "Dot", "art/fruit-merge/aim-dot",
                             {.size = {15 / UNIT, 15 / UNIT}, .order = DOTS});
  game.verticalDottedLine = line;
  game.verticalDottedLineEndY = FLOOR;

  AddPreviewPanels(AddPanelArea(root, "Queue", PANELS), game);
  AddButtons(AddPanelArea(root, "Canvas", BUTTONS), game);

  game.newBallSound = FindClip("FruitMerge/sounds/next");
  game.ballDropSound = FindClip("FruitMerge/sounds/drop");
  game.mergeSound = FindClip("FruitMerge/sounds/merge");
  game.deleteFruitSound = FindClip("FruitMerge/sounds/sweep");
  game.rewardedSweepSound = FindClip("FruitMerge/sounds/reward");
  game.newHighSound = FindClip("FruitMerge/sounds/new-high");
  game.undoSound = FindClip("FruitMerge/sounds/undo");
  game.fullSound = FindClip("sounds/failure");
}

}  // namespace Watermelon
