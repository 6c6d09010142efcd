#include "Games/Separate/92_FLOW/View/FlowScene.h"

#include "Games/Separate/92_FLOW/View/Flow.h"
#include "engine/core/Templates.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/ScaleToFit.h"
#include "toolkit/scene/SceneBuilding.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Flow {
namespace {

// In canvas units. The frame's bar lies above the board, toasts and the hint button below it.
constexpr Borders AROUND_BOARD{.left = 24, .top = 186, .right = 24, .bottom = 296};
constexpr float RIM = 9;
constexpr Placement HINT_BUTTON = At(BOTTOM, {285, 84}, {92, 92});
constexpr Vec2 FINGER_CIRCLE{170, 170};
// In the units of a tile, which is 160 across.
constexpr float TILE = FlowGrid::TILE, TILE_MARGIN = 4;
constexpr Vec2 DOT{106, 106}, SIGN{54, 54}, INNER_CIRCLE{64, 64};
constexpr float RING_SCALE = 250;

constexpr Color BOARD = Lerp(Look::SAND, Look::LINE, 0.3f), CELL = Look::CARD;
// Levels take as many as they need from the beginning, so the first ones are the most unlike.
constexpr std::pair<Color, const char*> PALETTE[] = {
    {Look::RED.piece, "heart"}, {Look::BLUE.piece, "play"}, {Hex(0xFFC93D), "star"},  {Hex(0x58B96B), "plus"},
    {Hex(0xA385E5), "crown"},   {Hex(0xF7A3CB), "bell"},    {Hex(0x7FDCE0), "music"}, {Hex(0xF9973B), "flame"},
    {Hex(0x4A5799), "shield"},  {Hex(0xA06B48), "minus"},   {Hex(0xC5DB60), "close"}, {Hex(0xB5488F), "flag"}};

enum Order { SHEET = -4, CELLS, RINGS, LINES };

Paint PaintOf(int colour) {
  return {PALETTE[colour].first, FindPicture(std::string("kit/icon-") + PALETTE[colour].second)};
}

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

  // Among the lines, where they are scaled with the tiles.
  game.effects = game.grid->temporaryClosingRenderer->Object().Parent()->AddChild("Effects");
  game.effects->SetLocalScale(RING_SCALE);
  game.scoreEffect = AddTemplates(area).AddChild("Ring").Add<Particles>(Effects::Ring());
  game.scoreEffect->order = RINGS;
}

// ---- The tutorial ----

constexpr StringaTradotta JOIN{.english = "Draw a line from a dot to the other one of its colour.",
                               .german = "Ziehe eine Linie von einem Punkt zum anderen seiner Farbe.",
                               .french = "Trace une ligne d'un point à l'autre point de sa couleur.",
                               .italian = "Traccia una linea da un punto all'altro del suo colore.",
                               .spanish = "Traza una línea de un punto al otro de su color.",
                               .portuguese = "Traça uma linha de um ponto ao outro da sua cor."};
constexpr StringaTradotta JOIN_ALL{.english = "Lines can't cross. Find a way for every colour!",
                                   .german = "Linien dürfen sich nicht kreuzen. Finde für jede Farbe einen Weg!",
                                   .french = "Les lignes ne se croisent pas. Trouve un chemin pour chaque couleur !",
                                   .italian = "Le linee non si incrociano. Trova una strada per ogni colore!",
                                   .spanish = "Las líneas no se cruzan. ¡Busca un camino para cada color!",
                                   .portuguese = "As linhas não se cruzam. Encontra um caminho para cada cor!"};

constexpr Vec2Int LESSON_BOARD{5, 3};
constexpr float LESSON_SCALE = 0.66f, LESSON_STEP = 0.35f, LESSON_PAUSE = 0.75f;

Vec2 LessonPlace(Vec2Int tile) {
  return Vec2{float(tile.x - LESSON_BOARD.x / 2), float(LESSON_BOARD.y / 2 - tile.y)} * TILE * LESSON_SCALE;
}

// A hand draws the lines from `first` up to `last`; those before them lie there already.
void AddLesson(SceneObject& tutorial, const StringaTradotta& text, int first, int last, float seconds) {
  const std::vector<std::vector<Vec2Int>> corners{{{0, 2}, {0, 0}, {3, 0}}, {{1, 1}, {4, 1}, {4, 0}}, {{1, 2}, {4, 2}}};
  SceneObject& stage = AddTutorialPage(tutorial, text, seconds);
  Vec2 size = Vec2{LESSON_BOARD.x, LESSON_BOARD.y} * TILE * LESSON_SCALE + Vec2{RIM, RIM} * 1.5f;
  AddImage(stage, "Board", At(CENTER, {}, size), "kit/round-24", BOARD);
  Vec2 cell = Vec2{1, 1} * (TILE - 2 * TILE_MARGIN) * LESSON_SCALE;
  for (auto [unused, x, y] : Grid2D<int>(LESSON_BOARD.x, LESSON_BOARD.y)) {
    Image& ground = AddImage(stage, "Ground", At(CENTER, LessonPlace({x, y}), cell), "kit/round-24", CELL);
    ground.picture = ground.picture.Scaled(LESSON_SCALE);
  }

  std::vector<PaperStrip*> strips;
  for (int colour = 0; colour < int(corners.size()); ++colour) {
    Paint paint = PaintOf(colour);
    std::vector<Vec2> points;
    for (Vec2Int corner : corners[colour]) points.push_back(LessonPlace(corner));
    if (colour <= last) strips.push_back(&AddStrip(stage, paint.colour, 50 * LESSON_SCALE, points));
    if (colour < first) strips.back()->Show(float(points.size()));
    for (Vec2 end : {points.front(), points.back()}) {
      Image& dot = AddImage(stage, "Dot", At(CENTER, end, DOT), "art/line-puzzle/dot", paint.colour);
      AddElement(dot.Object(), "Sign", At(CENTER, {}, SIGN)).Add<Image>(paint.sign, paint.SignColour());
      dot.Object().SetLocalScale(LESSON_SCALE);
    }
  }

  Actor& hand = AddHand(stage, strips[first]->Points()[0]);
  float time = 0;
  for (int colour = first; colour <= last; ++colour) time = hand.Lay(time + LESSON_PAUSE, *strips[colour], LESSON_STEP);
  hand.Fade(time + 0.3f, 0);
}

void BuildTutorial(SceneObject& tutorial) {
  AddLesson(tutorial, JOIN, 0, 0, 3);
  AddLesson(tutorial, JOIN_ALL, 1, 2, 4.2f);
}

}  // namespace

void RegisterScene() {
  Templates::Register("92_FLOW", Build);
  Templates::Register("Tutorial/92_FLOW", BuildTutorial);
}

}  // namespace Flow
