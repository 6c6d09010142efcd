/*
 * Builds the whole scene in code, from the camera and the board to the score panel and the
 * templates. Build adds the controller first and hands it to the helpers, since they store
 * references to what they create in its fields. What shows up later starts hidden: the notes are
 * inactive, the score panel is transparent, and pieces and pops exist only as templates. The
 * drawing order of all layers comes from one enum.
 */
#include "Games/Separate/BlockPuzzle/Game.h"

#include "Games/Separate/BlockPuzzle/BlockPuzzleController.h"
#include "Games/Separate/BlockPuzzle/BlockPuzzleTexts.h"
#include "engine/ui/Canvas.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/GameScaler.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/SceneBuilding.h"

namespace BlockPuzzle {
namespace {

// In world units.
constexpr float SEEN_WIDTH = 5.18f;
// Screens that are wider than this show the same height, so that there is always room for the board and the tray.
constexpr float WIDEST_ASPECT = 0.5625f;
constexpr float TRAY_DISTANCE = 1.66f, TOP_OF_MOST_PIECES = 0.47f;
// From back to front. Piece::SetLifted switches a piece between PIECES and HELD_PIECE, so the
// piece in hand covers those in the tray, while pops and notes still cover it.
enum Order { PANEL_ORDER, CELLS, BLOCKS, PIECES, HELD_PIECE, EFFECTS, NOTE };

constexpr Color FIRST_TONE = Hex(0xF8EFDF), SECOND_TONE = Hex(0xF1E4CC);

// In canvas units.
constexpr auto SCORE_PANEL = At(TOP, {0, -200}, {300, 96});
// Runs parallel to BlockPuzzleTexts::SCORE_TITLES: the first colour belongs to today's score and
// the last to a new record. Reordering one means reordering the other.
constexpr std::array SCORE_COLORS{Look::CARD, Look::SAND, Look::BLUE.ground, Look::SUN, Look::PRIMARY};

void AddBoard(SceneObject& root, BlockPuzzleController& game) {
  SceneObject& board = root.AddChild("Board");
  game.board = board;
  constexpr Vec2 size{BlockPuzzleController::BOARD_SIZE, BlockPuzzleController::BOARD_SIZE};
  AddSprite(board, "Panel", "kit/round-24", {.size = size, .color = Look::CARD, .order = PANEL_ORDER});
  for (int y = 0; y < Board::SIZE; ++y) {
    for (int x = 0; x < Board::SIZE; ++x) {
      SceneObject& object = board.AddChild("Slot");
      object.SetLocalPosition(BlockPuzzleController::PlaceOf({x, y}));
      auto& slot = object.Add<Slot>();
      // Integer division gives the 3 x 3 box, so the boxes alternate like a chessboard: cell (4,
      // 1) has the sum 1 + 0 and gets the second tone, (4, 4) has 1 + 1 and gets the first.
      slot.groundColor = (x / 3 + y / 3) % 2 == 0 ? FIRST_TONE : SECOND_TONE;
      slot.ground = AddSprite(object, "Ground", "art/block-puzzle/cell",
                              {.size = {CELL, CELL}, .color = slot.groundColor, .order = CELLS});
      slot.block = AddSprite(object, "Block", "art/block-puzzle/block", {.size = {CELL, CELL}, .order = BLOCKS});
      // The row comes first in this array, while Board takes x first.
      game.slots[y][x] = slot;
    }
  }
}

void AddTray(SceneObject& root, BlockPuzzleController& game) {
  SceneObject& tray = root.AddChild("Tray");
  game.tray = tray;
  for (int i = 0; i < BlockGame::TRAY; ++i) {
    game.trayPlaces[i] = tray.AddChild("Place");
    // Places 0, 1 and 2 land at -1.66, 0 and 1.66. Subtracting 1 centres the row only as long as
    // there are three places.
    game.trayPlaces[i]->SetLocalPosition({float(i - 1) * TRAY_DISTANCE, 0, 0});
  }
  // Keeps hints off the pieces.
  game.toastsAbove = tray.AddChild("Top");
  game.toastsAbove->SetLocalPosition({0, TOP_OF_MOST_PIECES, 0});
}

Piece& AddPieceTemplate(SceneObject& parent) {
  SceneObject& object = parent.AddChild("Piece");
  auto& piece = object.Add<Piece>();
  piece.group = object.Add<SortingGroup>();
  piece.orderInTray = PIECES;
  piece.orderInHand = HELD_PIECE;
  Sprite& tile = AddSprite(object, "Tile", "art/block-puzzle/block", {.size = {CELL, CELL}, .order = 1});
  // Only a pattern for Piece::Appear, which switches on each copy that it makes.
  tile.Object().SetActive(false);
  // Has to stay the tile's first child, because Piece::SetLifted finds the shadow with Child(0).
  AddSprite(tile.Object(), "Shadow", "art/block-puzzle/block", {.size = {CELL, CELL}});
  piece.tileTemplate = tile;
  return piece;
}

Particles& AddPopEffect(SceneObject& parent) {
  ParticleStyle scraps{.pictures = {FindPicture("art/shared/square")},
                       .colors = {},
                       .burst = 5,
                       .radius = 0.12f,
                       .speed = {1, 2.6f},
                       .gravity = 5,
                       .life = {0.35f, 0.6f},
                       .size = {0.08f, 0.17f},
                       .turning = {-300, 300}};
  return AddParticles(parent, "Pop", scraps, EFFECTS);
}

PaperNote& AddNote(SceneObject& parent, const char* name) {
  SceneObject& object = parent.AddChild(name);
  auto& note = object.Add<PaperNote>();
  object.Add<SortingGroup>().order = NOTE;
  // Gets no size here, since PaperNote::Show fits the paper to each text.
  note.paper = AddSprite(object, "Paper", "kit/round-24", {.color = Look::CARD});
  auto& text = object.AddChild("Text").Add<WorldText>("", Look::FIGURE);
  text.block.style.wraps = false;
  text.order = 1;
  note.text = text;
  object.SetActive(false);
  return note;
}

ScoreController& AddScorePanel(SceneObject& root) {
  Canvas& canvas = AddCanvas(root, "Canvas");
  canvas.order = NOTE;
  SceneObject& area = AddSafeArea(canvas.Object());
  Image& background = AddImage(area, "ScorePanel", SCORE_PANEL, "kit/round-24", Look::CARD);
  SceneObject& object = background.Object();
  auto& panel = object.Add<ScoreController>();
  panel.backgroundImage = background;
  panel.group = object.Add<CanvasGroup>();
  panel.group->opacity = 0;
  for (int i = 0; i < int(panel.settings.size()); ++i) {
    // Score type number i takes title i and colour i, so there can't be more settings than the
    // five titles and colours.
    panel.settings[i] = {ScoreController::ScoreType(i), BlockPuzzleTexts::SCORE_TITLES[i], SCORE_COLORS[i],
                         FindClip("sounds/star")};
  }
  for (ScoreController::Box& box : panel.boxes) {
    box.object = AddElement(object, "Box", Filling());
    box.titleText = AddLabel(*box.object, "Title", Across(1, -24, 30), "", Look::CAPTION);
    box.scoreText = AddLabel(*box.object, "Score", Across(0, 32, 52), "", Look::FIGURE);
  }
  SceneObject& sparkle = object.AddChild("Sparkle");
  // The effect is measured in world units but hangs in the canvas, where the same length takes
  // UNITS_PER_WORLD_UNIT times as many units.
  sparkle.SetLocalScale(Sprite::UNITS_PER_WORLD_UNIT);
  panel.scoreParticle = sparkle.Add<Particles>(Effects::Sparkle());
  panel.scoreParticle->startsByItself = false;
  return panel;
}

}  // namespace

void Build(SceneObject& root) {
  // A screen with an aspect of 0.5 shows 5.18 units across and 10.36 in height. From 0.5625 on,
  // the height stays at 5.18 / 0.5625, about 9.2.
  AddGameCamera(root, SEEN_WIDTH, WIDEST_ASPECT);

  auto& game = root.Add<BlockPuzzleController>();
  AddBoard(root, game);
  AddTray(root, game);
  game.note = AddNote(root, "Note");
  game.difficultyElement = AddNote(root, "Difficulty");
  game.scoreController = AddScorePanel(root);
  SceneObject& templates = AddTemplates(root);
  game.piecePrefab = AddPieceTemplate(templates);
  game.solveParticle = AddPopEffect(templates);

  game.pickPieceSound = FindClip("BlockPuzzle/sounds/pick");
  game.dropPieceSound = FindClip("BlockPuzzle/sounds/drop");
  game.returnPieceSound = FindClip("BlockPuzzle/sounds/return");
  game.normalScoreSound = FindClip("BlockPuzzle/sounds/line");
  game.comboScoreSound = FindClip("BlockPuzzle/sounds/combo");
  game.streakScoreSound = FindClip("BlockPuzzle/sounds/streak");
  game.gameOverSound = FindClip("BlockPuzzle/sounds/game-over");
}

}  // namespace BlockPuzzle
