#include "Games/Separate/92_FLOW/Game.h"

#include "Games/Separate/92_FLOW/FlowTexts.h"
#include "Games/Separate/92_FLOW/View/FlowScene.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Flow {
namespace {

constexpr Vec2Int LESSON_BOARD{5, 3};
constexpr float LESSON_SCALE = 0.66f, LESSON_STEP = 0.35f, LESSON_PAUSE = 0.75f;

// The rows count downwards but y grows upwards, so y is turned round. The halves are whole
// numbers, 2 and 1, so tile {2, 1} lands on the centre and tile {0, 0} on {-2, 1} times the scaled
// tile size.
Vec2 LessonPlace(Vec2Int tile) {
  return Vec2{float(tile.x - LESSON_BOARD.x / 2), float(LESSON_BOARD.y / 2 - tile.y)} * TILE * LESSON_SCALE;
}

// A page on which a hand draws the lines with the indices `first` to `last`. Earlier lines are already there.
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
    // Lines after `last` get their dots but no strip. They are left out only at the end, so the
    // index in `strips` is still the colour.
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

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddLesson(tutorial, FlowTexts::JOIN, 0, 0, 3);
  AddLesson(tutorial, FlowTexts::JOIN_ALL, 1, 2, 4.2f);
}

}  // namespace Flow
