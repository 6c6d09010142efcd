/*
 * Builds the object tree of the game and stores the parts in the fields of the Wordfinder
 * component. That component is added first, since the helpers for the grid and the wheel write
 * into it. They create one tile and one key; the real numbers follow when a level is loaded.
 * AddTile also serves the lessons of the tutorial, so a change to the look of a tile shows in
 * both.
 */
#include "Games/Separate/75_WORDFINDER/View/WordfinderScene.h"

#include "Games/Separate/75_WORDFINDER/Game.h"
#include "Games/Separate/75_WORDFINDER/View/Wordfinder.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/ScaleToFit.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Wordfinder {
namespace {

constexpr Settings EASY{.numHintsToPlaceAtStartOfEachLevel = 2}, MEDIUM{.numHintsToPlaceAtStartOfEachLevel = 1}, HARD{};

// In canvas units. The frame's bar lies above the grid, the guess and the wheel below it.
constexpr Borders AROUND_GRID{.left = 30, .top = 176, .right = 30, .bottom = 562};
// Heights above the lower edge of the safe area. The pill, 64 high, spans 486 to 550 and so stays
// below the grid, which ends at 562. With seven letters the top key ends at 262 + 0.8 * (211 +
// 60), about 479, just under the pill.
constexpr Vec2 WHEEL{0, 262}, GUESS{0, 518}, BUTTON{92, 92};
constexpr float BUTTON_X = 72, BUTTON_Y = 84;
constexpr float WHEEL_SCALE = 0.8f, LINE_THICKNESS = 22;
// The sizes in the smallest crosswords. Larger ones are scaled down as a whole.
constexpr float TILE = 102, TILE_CORNER = 21, OUTLINE = 4.5f, THICKNESS = 7, LETTER = 66;
// The scale of effects, whose sizes are in world units.
constexpr float EFFECT_SCALE = 80;

// LINE becomes -1, which puts the finger's line above the disc but below whatever has order 0.
enum Order { DISC = -2, LINE, SPARKLES = 1 };

// The picture is scaled by corner / 24 to get the wanted rounding, for example by 0.875 for a
// corner of 21.
SceneObject& AddRounded(SceneObject& parent, const char* name, Borders margins, float corner, Color color) {
  Image& image = AddImage(parent, name, Filling(margins), "kit/round-24", color);
  image.picture = image.picture.Scaled(corner / 24);
  return image.Object();
}

void AddGrid(SceneObject& area, Wordfinder& game) {
  SceneObject& object = AddElement(AddElement(area, "Above", Filling(AROUND_GRID)), "Grid", At(CENTER, {}, {}));
  object.Add<ColumnLayout>();
  object.Add<ScaleToFit>(1.f);
  SceneObject& row = AddElement(object, "Row", At(CENTER, {}, {0, CELL}));
  row.Add<RowLayout>();
  // The row starts without a width, as that depends on the number of tiles, while its height is
  // fixed at CELL.
  PlaceOf(row).FitToContent(true, false);
  AddTile(row, {});
  game.grid = object.Add<CrosswordGrid>();
}

void AddWheel(SceneObject& area, Wordfinder& game) {
  // A sibling of the wheel, not its child, because SetLetters adjusts the number of the wheel's
  // children to the number of letters.
  AddImage(area, "Disc", At(BOTTOM, WHEEL, {}), "art/crossword/wheel").order = DISC;
  SceneObject& wheel = AddElement(area, "Wheel", At(BOTTOM, WHEEL, {}));
  wheel.SetLocalScale(WHEEL_SCALE);
  game.wheel = wheel.Add<LetterWheel>();
  // Neither size nor text style is given here, as SetLetters sets both for the number of letters
  // in the level.
  auto& key = AddElement(wheel, "Key", At(CENTER, {}, {})).Add<Key>();
  key.fill = AddImage(key.Object(), "Fill", Filling(), "art/shared/circle", ACCENT);
  key.text = AddLabel(key.Object(), "Letter", Filling(), "", {});

  SceneObject& guess = AddElement(area, "Guess", At(BOTTOM, GUESS, {}));
  game.guessText = guess.Add<GuessText>();
  // The word is a child of the pill, so shaking the pill takes it along. The width of 180 lasts
  // until Show fits it to a guess.
  game.guessText->background = AddImage(guess, "Pill", At(CENTER, {}, {180, 64}), "kit/pill", ACCENT);
  game.guessText->label = AddLabel(game.guessText->background->Object(), "Word", Filling(), "", Letters(42));
  game.guessText->Show("");

  // Lies at x = -303, the mirror image of the button at 303 that Build passes to
  // AddLevelSeriesParts.
  AddRoundButton(area, "Shuffle", At(BOTTOM, {BUTTON_X - 375, BUTTON_Y}, BUTTON), "shuffle")
      .callback.onTap.Bind(&game, &Wordfinder::OnShuffleClick);
}

}  // namespace

Tile& AddTile(SceneObject& parent, Vec2 place) {
  SceneObject& object = AddElement(parent, "Tile", At(CENTER, place, {CELL, CELL}));
  auto& tile = object.Add<Tile>();
  tile.face = AddElement(object, "Face", At(CENTER, {}, {TILE, TILE}));
  tile.notFilled = AddRounded(*tile.face, "Hidden", {}, TILE_CORNER, Look::LINE);
  // The inner corner is smaller by the width of the outline, 21 - 4.5 = 16.5, which keeps the
  // outline equally thick around the bend.
  AddRounded(*tile.notFilled, "Fill", {OUTLINE, OUTLINE, OUTLINE, OUTLINE}, TILE_CORNER - OUTLINE, Look::CARD);
  // Reaches 3.5 units below the face, while the fill ends 7 units above that edge. The darker
  // strip left between them looks like the thickness of the tile.
  tile.filled = AddRounded(*tile.face, "Shown", {.bottom = -THICKNESS / 2}, TILE_CORNER, Look::Deep(ACCENT));
  SceneObject& fill = AddRounded(*tile.filled, "Fill", {.bottom = THICKNESS}, TILE_CORNER, ACCENT);
  // Part of the filled look, so a letter can be set early and stays unseen until that look is
  // switched on.
  tile.text = AddLabel(fill, "Letter", Filling(), "", Letters(LETTER));
  return tile;
}

void Build(SceneObject& root) {
  root.AddChild("Camera").Add<Camera>();
  auto& game = root.Add<Wordfinder>();
  game.easySettings = EASY;
  game.mediumSettings = MEDIUM;
  game.hardSettings = HARD;

  Canvas& canvas = AddCanvas(root, "Canvas");
  game.sequencer = root.Add<KeySequencer>();
  // The finger's positions are interpreted on this canvas, which also holds the line.
  game.sequencer->canvas = canvas;
  // If the system cancels the touch, the letters must not count as a wrong word.
  game.sequencer->clearSequenceOnTouchCancel = true;
  game.sequencer->lineRenderer = AddElement(canvas.Object(), "Line", At(CENTER, {}, {})).Add<Polyline>();
  game.sequencer->lineRenderer->order = LINE;
  game.sequencer->SetLineThickness(LINE_THICKNESS);
  game.sequencer->SetLineColour(ACCENT);

  SceneObject& area = AddSafeArea(canvas.Object());
  AddGrid(area, game);
  AddWheel(area, game);
  AddLevelSeriesParts(area, game, At(BOTTOM, {375 - BUTTON_X, BUTTON_Y}, BUTTON));

  game.effects = area.AddChild("Effects");
  game.effects->SetLocalScale(EFFECT_SCALE);
  ParticleStyle sparkle = Effects::Sparkle();
  sparkle.burst = 4;
  game.correctLetterEffect = AddParticles(AddTemplates(area), "Sparkle", sparkle, SPARKLES);

  game.letterSound = FindClip("75_WORDFINDER/sounds/letter");
  game.rightWordSound = FindClip("75_WORDFINDER/sounds/right");
  game.repeatWordSound = FindClip("75_WORDFINDER/sounds/repeat");
  game.shuffleSound = FindClip("75_WORDFINDER/sounds/shuffle");
}

}  // namespace Wordfinder
