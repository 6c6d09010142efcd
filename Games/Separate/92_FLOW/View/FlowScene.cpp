#include "Games/Separate/92_FLOW/View/FlowScene.h"

#include "Games/Separate/92_FLOW/Game.h"
#include "Games/Separate/92_FLOW/View/Flow.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/ScaleToFit.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Flow {
namespace {

// In canvas units. The frame's bar and the toasts are above the board, the hint button is below it.
constexpr Borders AROUND_BOARD{.left = 24, .top = 300, .right = 24, .bottom = 256};
constexpr Placement HINT_BUTTON = At(BOTTOM, {285, 84}, {92, 92});
constexpr Vec2 FINGER_CIRCLE{170, 170};
// In the grid's own units, in which a tile is 160 wide.
constexpr Vec2 INNER_CIRCLE{64, 64};
constexpr float RING_SCALE = 250;

// Levels use as many colours as they need, starting with the first, so the first ones are the easiest to tell apart.
constexpr std::pair<Color, const char*> PALETTE[] = {
    {Look::RED.piece, "heart"}, {Look::BLUE.piece, "play"}, {Hex(0x7FDCE0), "music"}, {Hex(0xFFC93D), "star"},
    {Hex(0xB5488F), "flag"},    {Hex(0x58B96B), "plus"},    {Hex(0xF9973B), "flame"}, {Hex(0xC5DB60), "close"},
    {Hex(0x4A5799), "shield"},  {Hex(0xF7A3CB), "bell"},    {Hex(0xA06B48), "minus"}, {Hex(0xA385E5), "crown"}};

enum Order { SHEET = -4, CELLS, RINGS, LINES };

Tile& AddTile(SceneObject& parent, Vec2 place) {
  SceneObject& object = AddElement(parent, "Tile", At(CENTER, place, {TILE, TILE}));
  auto& tile = object.Add<Tile>();
  tile.background =
      AddImage(object, "Ground", Filling({TILE_MARGIN, TILE_MARGIN, TILE_MARGIN, TILE_MARGIN}), "kit/round-24", CELL);
  tile.background->order = CELLS;
  tile.circle = AddImage(object, "Dot", At(CENTER, {}, DOT), "art/line-puzzle/dot");
  tile.sign = AddImage(tile.circle->Object(), "Sign", At(CENTER, {}, SIGN), "kit/icon-star");
  tile.innerCircle =
      AddImage(tile.circle->Object(), "Inner", At(CENTER, {}, INNER_CIRCLE), "art/shared/circle", Look::CARD);
  return tile;
}

FlowGrid& AddBoard(SceneObject& area) {
  Image& sheet = AddImage(AddElement(area, "Middle", Filling(AROUND_BOARD)), "Board", Filling(), "kit/card", BOARD);
  sheet.order = SHEET;
  sheet.Object().Add<CanvasGroup>();
  SceneObject& object =
      AddElement(AddElement(sheet.Object(), "Within", Filling({RIM, RIM, RIM, RIM})), "Grid", At(CENTER, {}, {}));
  object.Add<ColumnLayout>();
  object.Add<ScaleToFit>(2.f);
  SceneObject& row = AddElement(object, "Row", At(CENTER, {}, {0, TILE}));
  row.Add<RowLayout>();
  PlaceOf(row).FitToContent(true, false);
  AddTile(row, {});

  auto& grid = object.Add<FlowGrid>();
  grid.sheet = sheet.Place();
  grid.tileDefaultBackground = CELL;
  SceneObject& lines = AddElement(object, "Lines", At(CENTER, {}, {}));
  PlaceOf(lines).LeaveLayout(true);
  grid.temporaryClosingRenderer = AddElement(lines, "Closing", At(CENTER, {}, {})).Add<Polyline>();
  grid.temporaryClosingRenderer->order = LINES;
  for (int colour = 0; colour < int(std::size(PALETTE)); ++colour) {
    grid.colors.push_back(PaintOf(colour));
    grid.lineRenderers.emplace_back(AddStrip(lines, PALETTE[colour].first, 0))->order = LINES;
  }
  return grid;
}

}  // namespace

Paint PaintOf(int colour) {
  return {PALETTE[colour].first, FindPicture(std::string("kit/icon-") + PALETTE[colour].second)};
}

void Build(SceneObject& root) {
  root.AddChild("Camera").Add<Camera>();
  auto& game = root.Add<Flow>();
  game.secondsBeforePopup = 2.2f;
  game.pianoSound = FindClip("92_FLOW/sounds/note");

  Canvas& canvas = AddCanvas(root, "Canvas");
  game.sequencer = root.Add<FlowSequencer>();
  game.sequencer->canvas = canvas;
  game.sequencer->canJumpBackToAnyPoint = true;

  SceneObject& area = AddSafeArea(canvas.Object());
  game.grid = AddBoard(area);
  game.fingerCircle = AddImage(area, "Finger", At(CENTER, {}, FINGER_CIRCLE), "art/shared/circle");
  game.fingerCircle->Object().SetActive(false);
  AddLevelSeriesParts(area, game, HINT_BUTTON);
  // Below the board, toasts would be covered by the drawn finger that points at the hint button.
  game.toastsAbove = game.grid->sheet->Object();

  // Placed among the lines, so that the effects are scaled with the tiles.
  game.effects = game.grid->temporaryClosingRenderer->Object().Parent()->AddChild("Effects");
  game.effects->SetLocalScale(RING_SCALE);
  game.scoreEffect = AddParticles(AddTemplates(area), "Ring", Effects::Ring(), RINGS);
}

}  // namespace Flow
