/*
 * Builds two animated lessons from the game's own tiles and a drawn copy of the wheel, without a
 * running game. On each page a hand connects the letters of a word, and when it lifts, the word
 * appears in the crossword. Shared time constants keep the hand, the line, the discs and the tiles
 * in step.
 */
#include "Games/Separate/75_WORDFINDER/Game.h"

#include <cmath>
#include <numbers>

#include "Games/Separate/75_WORDFINDER/View/WordfinderScene.h"
#include "Games/Separate/75_WORDFINDER/WordfinderTexts.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Wordfinder {
namespace {

constexpr Vec2 LESSON_WHEEL{-128, -36}, LESSON_FIRST_TILE{22, 118};
constexpr float LESSON_RADIUS = 88, LESSON_KEY = 80, LESSON_TILE_SCALE = 0.6f;
constexpr float LESSON_BEGINS = 0.7f, LESSON_STEP = 0.35f;
// Three steps lead from the first to the fourth letter, so the finger lifts at 0.7 + 1.05 + 0.2 =
// 1.95 seconds.
constexpr float LESSON_LIFTS = LESSON_BEGINS + 3 * LESSON_STEP + 0.2f;

// Adds the tiles of a word. `found` is the time at which its letters appear; without it, they stay hidden.
void AddLessonWord(SceneObject& stage, const std::string& word, Vec2Int from, Vec2Int dir, std::optional<float> found) {
  for (const LetterAndPos& letter : WordPlacement{word, from, dir}.AllLetters()) {
    // Rows count downwards but the stage's y points up, hence the minus. Neighbours lie 111 * 0.6
    // = 66.6 units apart.
    Vec2 place = LESSON_FIRST_TILE + Vec2{float(letter.pos.x), float(-letter.pos.y)} * CELL * LESSON_TILE_SCALE;
    Tile& tile = AddTile(stage, place);
    tile.Object().SetLocalScale(LESSON_TILE_SCALE);
    tile.text->SetText(ToUtf8({&letter.c, 1}));
    tile.filled->SetActive(found.has_value());
    // A time of 0 shows the letters from the start without an animation, and an empty optional is
    // never greater than 0.
    if (found > 0) Act(*tile.filled).Appear(*found);
  }
}

void AddLessonWheel(SceneObject& stage, const std::string& word) {
  std::string letters = WordfinderTexts::ACROSS.GetStringaTradotta();
  // Keeps the word from standing on the wheel in its reading order. The quarter turns below need
  // four different one-byte letters, and both words may use no others.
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
    // The number of points is still the index of this letter, as its own point is added
    // afterwards. The discs appear at 0.6, 0.95, 1.3 seconds and so on, each 0.1 before its step.
    Act(fill).Appear(LESSON_BEGINS + float(points.size()) * LESSON_STEP - 0.1f).Fade(LESSON_LIFTS, 0, 0.1f);
    points.push_back(placeOf(letter));
  }
  PaperStrip& line = AddStrip(stage, ACCENT, 16, points);
  // The line needs all points and is therefore created after the discs; moving it back by their
  // number puts it behind them but in front of the wheel's disc.
  line.Object().SetSiblingIndex(line.Object().SiblingIndex() - int(word.size()));
  Act(line).Fade(LESSON_LIFTS, 0, 0.1f);
  for (char letter : letters) {
    AddLabel(stage, "Letter", At(CENTER, placeOf(letter), {LESSON_KEY, LESSON_KEY}), {letter}, Letters(48));
  }
  Actor& hand = AddHand(stage, points[0]);
  hand.Lay(LESSON_BEGINS, line, LESSON_STEP);
  hand.Fade(LESSON_LIFTS + 0.1f, 0);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  std::string across = WordfinderTexts::ACROSS.GetStringaTradotta(), down = WordfinderTexts::DOWN.GetStringaTradotta();
  SceneObject& first = AddTutorialPage(tutorial, WordfinderTexts::SPELL, 3.6f);
  // Both words have a tile at (3, 0). The word across is added later on both pages, so that its
  // tile covers the hidden one of the word down. The last letter of ACROSS must thus be the first
  // of DOWN.
  AddLessonWord(first, down, {3, 0}, {0, 1}, std::nullopt);
  AddLessonWord(first, across, {0, 0}, {1, 0}, LESSON_LIFTS);
  AddLessonWheel(first, across);

  SceneObject& second = AddTutorialPage(tutorial, WordfinderTexts::FILL, 3.6f);
  AddLessonWord(second, down, {3, 0}, {0, 1}, LESSON_LIFTS);
  AddLessonWord(second, across, {0, 0}, {1, 0}, 0);
  AddLessonWheel(second, down);
}

}  // namespace Wordfinder
