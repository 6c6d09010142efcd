#include "Games/Separate/75_WORDFINDER/View/WordfinderScene.h"

#include <cmath>
#include <numbers>

#include "Games/Separate/75_WORDFINDER/View/Wordfinder.h"
#include "engine/core/Templates.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/ScaleToFit.h"
#include "toolkit/scene/SceneBuilding.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Wordfinder {
namespace {

constexpr Settings EASY{.numHintsToPlaceAtStartOfEachLevel = 2}, MEDIUM{.numHintsToPlaceAtStartOfEachLevel = 1}, HARD{};

// In canvas units. The frame's bar lies above the grid, the guess and the wheel below it.
constexpr Borders AROUND_GRID{.left = 30, .top = 176, .right = 30, .bottom = 562};
constexpr Vec2 WHEEL{0, 262}, GUESS{0, 518}, BUTTON{92, 92};
constexpr float BUTTON_X = 72, BUTTON_Y = 84;
constexpr float WHEEL_SCALE = 0.8f, LINE_THICKNESS = 22;
// Of the smallest crosswords; larger ones are scaled down as a whole.
constexpr float CELL = 111, TILE = 102, TILE_CORNER = 21, OUTLINE = 4.5f, THICKNESS = 7, LETTER = 66;
// Of effects, whose sizes are in units of the world.
constexpr float EFFECT_SCALE = 80;

constexpr Color ACCENT = Hex(0x56B6BB);
enum Order { DISC = -2, LINE, SPARKLES = 1 };

TextStyle Letters(float size) { return {.size = size, .weight = FontWeight::Bold, .wraps = false}; }

SceneObject& AddRounded(SceneObject& parent, const char* name, Borders margins, float corner, Color color) {
  Image& image = AddImage(parent, name, Filling(margins), "kit/round-24", color);
  image.picture = image.picture.Scaled(corner / 24);
  return image.Object();
}

Tile& AddTile(SceneObject& parent, Vec2 place) {
  SceneObject& object = AddElement(parent, "Tile", At(CENTER, place, {CELL, CELL}));
  auto& tile = object.Add<Tile>();
  tile.face = AddElement(object, "Face", At(CENTER, {}, {TILE, TILE}));
  tile.notFilled = AddRounded(*tile.face, "Hidden", {}, TILE_CORNER, Look::LINE);
  AddRounded(*tile.notFilled, "Fill", {OUTLINE, OUTLINE, OUTLINE, OUTLINE}, TILE_CORNER - OUTLINE, Look::CARD);
  tile.filled = AddRounded(*tile.face, "Shown", {.bottom = -THICKNESS / 2}, TILE_CORNER, Look::Deep(ACCENT));
  SceneObject& fill = AddRounded(*tile.filled, "Fill", {.bottom = THICKNESS}, TILE_CORNER, ACCENT);
  tile.text = AddLabel(fill, "Letter", Filling(), "", Letters(LETTER));
  return tile;
}

void AddGrid(SceneObject& area, Wordfinder& game) {
  SceneObject& object = AddElement(AddElement(area, "Above", Filling(AROUND_GRID)), "Grid", At(CENTER, {}, {}));
  object.Add<ColumnLayout>();
  object.Add<ScaleToFit>(1.f);
  SceneObject& row = AddElement(object, "Row", At(CENTER, {}, {0, CELL}));
  row.Add<RowLayout>();
  PlaceOf(row).FitToContent(true, false);
  AddTile(row, {});
  game.grid = object.Add<CrosswordGrid>();
}

void AddWheel(SceneObject& area, Wordfinder& game) {
  AddImage(area, "Disc", At(BOTTOM, WHEEL, {}), "art/crossword/wheel").order = DISC;
  SceneObject& wheel = AddElement(area, "Wheel", At(BOTTOM, WHEEL, {}));
  wheel.SetLocalScale(WHEEL_SCALE);
  game.wheel = wheel.Add<LetterWheel>();
  auto& key = AddElement(wheel, "Key", At(CENTER, {}, {})).Add<Key>();
  key.fill = AddImage(key.Object(), "Fill", Filling(), "art/shared/circle", ACCENT);
  key.text = AddLabel(key.Object(), "Letter", Filling(), "", {});

  SceneObject& guess = AddElement(area, "Guess", At(BOTTOM, GUESS, {}));
  game.guessText = guess.Add<GuessText>();
  game.guessText->background = AddImage(guess, "Pill", At(CENTER, {}, {180, 64}), "kit/pill", ACCENT);
  game.guessText->label = AddLabel(game.guessText->background->Object(), "Word", Filling(), "", Letters(42));
  game.guessText->Show("");

  AddRoundButton(area, "Shuffle", At(BOTTOM, {375 - BUTTON_X, BUTTON_Y}, BUTTON), "shuffle")
      .callback.onTap.Bind(&game, &Wordfinder::OnShuffleClick);
}

void Build(SceneObject& root) {
  root.AddChild("Camera").Add<Camera>();
  auto& game = root.Add<Wordfinder>();
  game.easySettings = EASY;
  game.mediumSettings = MEDIUM;
  game.hardSettings = HARD;

  Canvas& canvas = AddCanvas(root, "Canvas");
  game.sequencer = root.Add<KeySequencer>();
  game.sequencer->canvas = canvas;
  // A phone call is no wrong word.
  game.sequencer->clearSequenceOnTouchCancel = true;
  game.sequencer->lineRenderer = AddElement(canvas.Object(), "Line", At(CENTER, {}, {})).Add<Polyline>();
  game.sequencer->lineRenderer->order = LINE;
  game.sequencer->SetLineThickness(LINE_THICKNESS);
  game.sequencer->SetLineColour(ACCENT);

  SceneObject& area = AddSafeArea(canvas.Object());
  AddGrid(area, game);
  AddWheel(area, game);
  AddLevelSeriesParts(area, game, At(BOTTOM, {BUTTON_X - 375, BUTTON_Y}, BUTTON));

  game.effects = area.AddChild("Effects");
  game.effects->SetLocalScale(EFFECT_SCALE);
  ParticleStyle sparkle = Effects::Sparkle();
  sparkle.burst = 4;
  game.correctLetterEffect = AddTemplates(area).AddChild("Sparkle").Add<Particles>(sparkle);
  game.correctLetterEffect->order = SPARKLES;

  game.letterSound = FindClip("75_WORDFINDER/sounds/letter");
  game.rightWordSound = FindClip("75_WORDFINDER/sounds/right");
  game.repeatWordSound = FindClip("75_WORDFINDER/sounds/repeat");
  game.shuffleSound = FindClip("75_WORDFINDER/sounds/shuffle");
}

// ---- The tutorial ----

constexpr StringaTradotta SPELL{.english = "Swipe from letter to letter to spell a word.",
                                .german = "Wische von Buchstabe zu Buchstabe und bilde ein Wort.",
                                .french = "Glisse d'une lettre à l'autre pour former un mot.",
                                .italian = "Scorri da una lettera all'altra per formare una parola.",
                                .spanish = "Desliza de letra en letra para formar una palabra.",
                                .portuguese = "Desliza de letra em letra para formar uma palavra."};
constexpr StringaTradotta FILL{.english = "All words are made of the same letters. Fill the whole crossword!",
                               .german = "Alle Wörter bestehen aus diesen Buchstaben. Fülle das ganze Rätsel!",
                               .french = "Tous les mots sont faits des mêmes lettres. Remplis toute la grille !",
                               .italian = "Tutte le parole sono fatte delle stesse lettere. Riempi tutto lo schema!",
                               .spanish = "Todas las palabras usan las mismas letras. ¡Completa el crucigrama!",
                               .portuguese = "Todas as palavras usam as mesmas letras. Preenche a grelha toda!"};
// A word of four different letters, and one that is made of them and begins with the last one.
constexpr StringaTradotta ACROSS{
    .english = "TEAM", .german = "LEIB", .french = "SOIR", .italian = "ORMA", .spanish = "AMOR", .portuguese = "AMOR"};
constexpr StringaTradotta DOWN{
    .english = "MEAT", .german = "BEIL", .french = "ROIS", .italian = "AMO", .spanish = "RAMO", .portuguese = "RAMO"};

constexpr Vec2 LESSON_WHEEL{-128, -36}, LESSON_FIRST_TILE{22, 118};
constexpr float LESSON_RADIUS = 88, LESSON_KEY = 80, LESSON_TILE_SCALE = 0.6f;
constexpr float LESSON_BEGINS = 0.7f, LESSON_STEP = 0.35f;
constexpr float LESSON_LIFTS = LESSON_BEGINS + 3 * LESSON_STEP + 0.2f;

// The tiles of a word, whose letters appear at a moment of the scene, if at all.
void AddLessonWord(SceneObject& stage, const std::string& word, Vec2Int from, Vec2Int dir, std::optional<float> found) {
  for (const LetterAndPos& letter : WordPlacement{word, from, dir}.AllLetters()) {
    Vec2 place = LESSON_FIRST_TILE + Vec2{float(letter.pos.x), float(-letter.pos.y)} * CELL * LESSON_TILE_SCALE;
    Tile& tile = AddTile(stage, place);
    tile.Object().SetLocalScale(LESSON_TILE_SCALE);
    tile.text->SetText(ToUtf8({&letter.c, 1}));
    tile.filled->SetActive(found.has_value());
    if (found > 0) Act(*tile.filled).Appear(*found);
  }
}

void AddLessonWheel(SceneObject& stage, const std::string& word) {
  std::string letters = ACROSS.GetStringaTradotta();
  std::swap(letters[1], letters[2]);
  auto placeOf = [&](char letter) {
    float angle = std::numbers::pi_v<float> / 2 * float(letters.find(letter));
    return LESSON_WHEEL + Vec2{std::sin(angle), std::cos(angle)} * LESSON_RADIUS;
  };
  AddImage(stage, "Disc", At(CENTER, LESSON_WHEEL, {290, 290}), "art/shared/circle", Look::CARD);
  std::vector<Vec2> points;
  for (char letter : word) {
    Image& fill =
        AddImage(stage, "Fill", At(CENTER, placeOf(letter), {LESSON_KEY, LESSON_KEY}), "art/shared/circle", ACCENT);
    Act(fill).Appear(LESSON_BEGINS + float(points.size()) * LESSON_STEP - 0.1f).Fade(LESSON_LIFTS, 0, 0.1f);
    points.push_back(placeOf(letter));
  }
  PaperStrip& line = AddStrip(stage, ACCENT, 16, points);
  line.Object().SetSiblingIndex(line.Object().SiblingIndex() - int(word.size()));
  Act(line).Fade(LESSON_LIFTS, 0, 0.1f);
  for (char letter : letters) {
    AddLabel(stage, "Letter", At(CENTER, placeOf(letter), {LESSON_KEY, LESSON_KEY}), {letter}, Letters(48));
  }
  Actor& hand = AddHand(stage, points[0]);
  hand.Lay(LESSON_BEGINS, line, LESSON_STEP);
  hand.Fade(LESSON_LIFTS + 0.1f, 0);
}

void BuildTutorial(SceneObject& tutorial) {
  std::string across = ACROSS.GetStringaTradotta(), down = DOWN.GetStringaTradotta();
  SceneObject& first = AddTutorialPage(tutorial, SPELL, 3.6f);
  AddLessonWord(first, down, {3, 0}, {0, 1}, std::nullopt);
  AddLessonWord(first, across, {0, 0}, {1, 0}, LESSON_LIFTS);
  AddLessonWheel(first, across);

  SceneObject& second = AddTutorialPage(tutorial, FILL, 3.6f);
  AddLessonWord(second, down, {3, 0}, {0, 1}, LESSON_LIFTS);
  AddLessonWord(second, across, {0, 0}, {1, 0}, 0);
  AddLessonWheel(second, down);
}

}  // namespace

void RegisterScene() {
  Templates::Register("75_WORDFINDER", Build);
  Templates::Register("Tutorial/75_WORDFINDER", BuildTutorial);
}

}  // namespace Wordfinder
