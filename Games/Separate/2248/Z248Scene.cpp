/*
 * Builds the object tree of the 2248 screen and hands its parts to the controller. Build sets up a
 * canvas with the line of the chain, then a safe area that holds the board, the preview and the
 * undo button. The block and the effects are put below a templates object and stored in the
 * controller's fields. The functions create objects and fill in references, so a part must exist
 * before the lines that use it.
 */
#include "Games/Separate/2248/Game.h"

#include "Games/Separate/2248/Z248Controller.h"
#include "engine/ui/Canvas.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Z248 {
namespace {

// In canvas units.
constexpr Vec2 BEAD{135, 135}, RING{152, 152};
constexpr Vec2 PREVIEW_PANEL{108, 72};
// A bead of 135 units shrinks to about 59 (135 * 0.44) and so fits into the panel's height of 72.
constexpr float PREVIEW_SCALE = 0.44f;
constexpr float LINE_THICKNESS = 34;
// The bar of the frame and the preview lie above the board.
constexpr Borders AROUND_BOARD{.top = 296, .bottom = 8};
// The scale of effects, whose sizes are in world units.
constexpr float EFFECT_SCALE = 100;
// The line of a chain and the scraps of paper are below the beads.
enum Order { BORDERS = -2, LINE, BEADS, STARS };

// The ring is larger than the bead (152 against 135 units) and is drawn below it, so 8.5 units of
// it show on each side. The bead gets no colour here, unlike the ring and the number.
Block& AddBlock(SceneObject& parent, const char* name) {
  SceneObject& object = AddElement(parent, name, At(CENTER, {}, BEAD));
  auto& block = object.Add<Block>();
  Image& border = AddImage(object, "Border", At(CENTER, {}, RING), "art/2248/bead-ring", Look::INK);
  border.order = BORDERS;
  block.border = border.Object();
  block.bead = AddImage(object, "Bead", Filling(), "art/2248/bead");
  block.number =
      AddLabel(object, "Number", Filling({.bottom = 6}), "", {.weight = FontWeight::Bold, .wraps = false}, Look::INK);
  return block;
}

void AddEffects(SceneObject& templates, Z248Controller& game) {
  // Effects without a colour get that of the block.
  ParticleStyle scraps = Effects::Pop({});
  // These changes affect a copy of the style. The elimination effect below asks for a new one and
  // keeps the burst and radius that Pop gives it.
  scraps.burst = 8;
  scraps.radius = 0.3f;
  game.clearEffect = AddParticles(templates, "Clear", scraps, LINE);
  game.eliminationEffect = AddParticles(templates, "Elimination", Effects::Pop({}), LINE);
  game.mergedBlockEffect = AddParticles(templates, "Merged", Effects::Ring({}), LINE);
  game.newHighNumber = AddParticles(templates, "NewHigh",
                                    {.pictures = {FindPicture("art/shared/star"), FindPicture("art/shared/spark")},
                                     .colors = {Look::PRIMARY, Look::RED.piece, Look::BLUE.piece, Look::SUCCESS},
                                     .burst = 20,
                                     .radius = 0.65f,
                                     .fromEdge = true,
                                     .speed = {2.5f, 5},
                                     .life = {0.6f, 1.1f},
                                     .size = {0.2f, 0.45f},
                                     .turning = {-180, 180}},
                                    STARS);
}

}  // namespace

void Build(SceneObject& root) {
  root.AddChild("Camera").Add<Camera>();
  auto& game = root.Add<Z248Controller>();

  Canvas& canvas = AddCanvas(root, "Canvas");
  game.blockSequencer = root.Add<BlockSequencer>();
  game.blockSequencer->canvas = canvas;
  game.blockSequencer->lineRenderer = AddElement(canvas.Object(), "Line", At(CENTER, {}, {})).Add<Polyline>();
  game.blockSequencer->lineRenderer->order = LINE;
  game.blockSequencer->SetLineThickness(LINE_THICKNESS);
  game.blockSequencer->clearSequenceOnTouchCancel = true;

  SceneObject& area = AddSafeArea(canvas.Object());
  SceneObject& board = AddElement(area, "Board", Filling(AROUND_BOARD));
  game.grid = AddElement(board, "Grid", At(CENTER, {}, {}));
  game.toastsAbove = game.grid->AddChild("AboveBoard");
  game.topPreview = AddImage(board, "Preview", At(CENTER, {}, PREVIEW_PANEL), "kit/pill", Look::SAND).Object();
  game.topBlock = AddBlock(*game.topPreview, "Block");
  // The preview goes without a ring. AddBlock must have run before, because it sets the border.
  game.topBlock->border->SetActive(false);
  game.topBlock->Object().SetLocalScale(PREVIEW_SCALE);
  game.undoButton = AddPowerButton(area, "Undo", At(TOP_LEFT, {66, -182}, {84, 84}), "undo");
  // The button starts hidden.
  game.undoButton->Object().SetActive(false);
  game.effects = board.AddChild("Effects");
  // Below this object, a burst radius of 0.3 covers 30 canvas units.
  game.effects->SetLocalScale(EFFECT_SCALE);

  SceneObject& templates = AddTemplates(board);
  game.blockTemplate = AddBlock(templates, "Block");
  AddEffects(templates, game);

  game.pianoSound = FindClip("2248/sounds/note");
  game.newHighSound = FindClip("2248/sounds/new-high");
  game.eliminationSound = FindClip("2248/sounds/elimination");
  game.stuckSound = FindClip("sounds/failure");
}

}  // namespace Z248
