/*
 * Builds the scene of the game in code: camera, board, templates, undo button and sounds.
 * Everything is attached to `root` and handed to the `Z048Controller`, which gets its references
 * here. The board and its cells are fixed pictures, whereas the tiles and the effect of a new high
 * are templates. World objects are measured in world units, and the button on the canvas has its
 * own measures.
 */
#include "Games/Separate/2048/Game.h"

#include "Games/Separate/2048/Z048Controller.h"
#include "engine/ui/Canvas.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/GameScaler.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Z048 {
namespace {

// In world units.
constexpr float STEP = 1.15f, TILE = 1.07f;
// The board is 4 * 1.15 + 0.2 = 4.8 wide, and the camera is given 5.18, which leaves 0.19 on each
// side. Neighbouring tiles are 0.08 apart.
constexpr float BOARD = SIZE * STEP + 0.2f, SEEN_WIDTH = BOARD + 0.38f;
// Width divided by height. On screens wider than this, the board doesn't get any larger, which leaves room for a hint
// above it.
constexpr float WIDEST_ASPECT = 0.6f;

// The number is a child of the tile, so it moves and scales with it. Its text is empty here, since
// a template has no value yet.
Block& AddBlockTemplate(SceneObject& parent) {
  SceneObject& object = parent.AddChild("Block");
  auto& block = object.Add<Block>();
  block.layer = object.Add<SortingGroup>();
  block.sprite = AddSprite(object, "Paper", "art/2048/tile", {.size = {TILE, TILE}, .order = BOARD_ORDER});
  SceneObject& number = object.AddChild("Number");
  number.SetLocalPosition({0, 0.01f, 0});
  auto& text = number.Add<WorldText>("", TextStyle{.weight = FontWeight::Bold, .wraps = false});
  text.size = {TILE, TILE};
  // The number uses the order that the cells have above the board, and so lies above the paper.
  text.order = CELLS;
  block.text = text;
  return block;
}

Particles& AddNewHighEffect(SceneObject& parent) {
  ParticleStyle stars{.pictures = {FindPicture("art/shared/star"), FindPicture("art/shared/spark")},
                      .colors = {Look::PRIMARY, Look::RED.piece, Look::BLUE.piece, Look::SUCCESS},
                      .burst = 18,
                      .radius = 0.3f,
                      .speed = {2, 4},
                      .life = {0.6f, 1.1f},
                      .size = {0.15f, 0.35f},
                      .turning = {-180, 180}};
  return AddParticles(parent, "NewHigh", stars, EFFECTS);
}

}  // namespace

void Build(SceneObject& root) {
  AddGameCamera(root, SEEN_WIDTH, WIDEST_ASPECT);

  auto& game = root.Add<Z048Controller>();
  game.cellSize = STEP;
  AddSprite(root, "Board", "kit/round-24", {.size = {BOARD, BOARD}, .color = Look::SAND, .order = BOARD_ORDER});
  for (int i = 0; i < SIZE * SIZE; ++i) {
    // Counts row by row: cell 6 is in column 2 of row 1. `PlaceOf` supplies the position, so that
    // the pictures of the cells match the controller's own layout.
    Vec2 place = game.PlaceOf({i % SIZE, i / SIZE});
    AddSprite(root, "Cell", "art/block-puzzle/cell",
              {.size = {TILE, TILE}, .color = Look::LINE, .order = CELLS, .place = place});
  }
  game.toastsAbove = root.AddChild("AboveBoard");
  // This is the upper edge of the board, 2.4 above its centre.
  game.toastsAbove->SetLocalPosition({0, BOARD / 2, 0});
  SceneObject& templates = AddTemplates(root);
  game.blockTemplate = AddBlockTemplate(templates);
  game.newHighNumber = AddNewHighEffect(templates);
  game.swipeDetector = root.Add<SwipeDetector>();
  // Lets one touch make several moves: a finger that turns without being lifted swipes again.
  game.swipeDetector->requireFingerUpBetweenSwipes = false;

  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  game.undoButton = AddPowerButton(area, "Undo", At(BOTTOM, {0, 84}, {92, 92}), "undo");
  game.undoButton->button->callback.onTap.Bind(&game, &Z048Controller::UndoLastMove);

  game.slideSound = FindClip("2048/sounds/slide");
  game.mergeSound = FindClip("2048/sounds/merge");
  game.undoSound = FindClip("2048/sounds/undo");
  game.newHighSound = FindClip("2048/sounds/new-high");
  game.stuckSound = FindClip("sounds/failure");
}

}  // namespace Z048
