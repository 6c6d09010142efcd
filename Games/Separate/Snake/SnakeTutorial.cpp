/*
 * Builds the two animated pages of the tutorial. The snakes in them aren't drawn by hand: AddSnake
 * plays a list of directions on a real Arena, so they turn, move and grow by the rules of the
 * game. AddPose adds a complete snake for each step, and shows it just for the duration of that
 * step. TimeOfStep is the common clock, which keeps the apple, the hand and the crash sign in time
 * with the snake.
 */
#include "Games/Separate/Snake/Game.h"
#include "Games/Separate/Snake/Snake.h"
#include "Games/Separate/Snake/SnakeTexts.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Snake2 {
namespace {

constexpr Vec2Int REACH{4, 2};
// The pieces have the same proportions to a cell as in the game: 1.6 * 58 = 92.8 and 1.2 * 58 =
// 69.6.
constexpr float CELL = 58, PIECE = 1.6f * CELL, FOOD = 1.2f * CELL;
// How far the cardboard and its shadow extend beyond the cells.
constexpr Borders WALLS{.left = -24, .top = -18, .right = -24, .bottom = -34};
constexpr float START = 0.4f, STEP = 0.35f;

float TimeOfStep(int step) { return START + float(step) * STEP; }

Image& AddPiece(SceneObject& stage, const std::string& picture, Vec2 place, float size) {
  return AddImage(stage, picture, At(CENTER, place * CELL, {size, size}), "art/snake/" + picture);
}

void AddArena(SceneObject& stage) {
  SceneObject& cells = AddElement(stage, "Cells", At(CENTER, {}, (PlaceOfCell(REACH) * 2 + Vec2{1, 1}) * CELL));
  AddImage(cells, "Walls", Filling(WALLS), "art/chess/frame");
  for (int y = -REACH.y; y <= REACH.y; ++y) {
    for (int x = -REACH.x; x <= REACH.x; ++x) {
      // Comparing with 0 also works left of and below the centre, where the remainder can be -1.
      AddPiece(cells, (x + y) % 2 == 0 ? "field-light" : "field-dark", PlaceOfCell({x, y}), CELL);
    }
  }
}

// Uses several movements, as a single one would start and end slowly.
void Glide(Actor& piece, float at, Vec2 from, Vec2 to) {
  constexpr int PARTS = 4;
  for (int part = 0; part < PARTS; ++part) {
    // With four parts, each takes 0.35 / 4 = 0.0875 seconds. Part 1 goes from a quarter of the way
    // to half of it.
    piece.Move(at + float(part) * STEP / PARTS, Lerp(from, to, float(part + 1) / PARTS), STEP / PARTS);
  }
}

// Adds a snake that moves from its position in `before` to the one in `arena`. It is visible for `seconds` from the
// time `at`.
void AddPose(SceneObject& stage, const Arena& before, const Arena& arena, float at, float seconds) {
  SceneObject& pose = AddElement(stage, "Snake", Filling());
  int last = int(arena.segments.size()) - 1;
  for (int i = last; i >= 0; --i) {
    // From the neighbour behind to the one ahead; head and tail use themselves for the one they
    // lack. With (0, -1), (0, -2), (-1, -2), the middle piece gets (1, 1), so it lies diagonally
    // in the bend.
    Vec2Int way = arena.segments[std::max(i - 1, 0)] - arena.segments[std::min(i + 1, last)];
    const char* picture = i == 0 ? "head" : i == last ? "tail" : "segment";
    // After growth there is one segment more than before. It starts at the old tail's position,
    // where it also stays.
    Vec2 from = PlaceOfCell(before.segments[std::min(i, int(before.segments.size()) - 1)]);
    SceneObject& piece = AddPiece(pose, picture, from, PIECE).Object();
    piece.SetLocalAngle(PlaceOfCell(way).Angle() - 90);
    Glide(Act(piece), at, from * CELL, PlaceOfCell(arena.segments[i]) * CELL);
  }
  // Hidden from before the page begins. The next pose appears at the moment when this one
  // vanishes.
  Act(pose).Fade(-1, 0, 0).Fade(at, 1, 0).Fade(at + seconds, 0, 0);
}

// Adds a snake that makes these steps, and stays at its last position.
void AddSnake(SceneObject& stage, Arena arena, const std::vector<Vec2Int>& ways) {
  AddPose(stage, arena, arena, 0, START);
  for (int step = 0; step < int(ways.size()); ++step) {
    Arena before = arena;
    arena.QueueTurn(ways[step]);
    arena.MoveOne();
    if (arena.EatenFood()) arena.pendingGrows += 2;
    // The last pose gets 10 seconds, so that it doesn't vanish after its step.
    AddPose(stage, before, arena, TimeOfStep(step), step + 1 < int(ways.size()) ? STEP : 10);
  }
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  constexpr Vec2Int EAST{1, 0}, WEST{-1, 0}, NORTH{0, 1}, SOUTH{0, -1}, APPLE{0, 1};

  SceneObject& steer = AddTutorialPage(tutorial, SnakeTexts::STEER, 4);
  AddArena(steer);
  // The fifth step, from (0, 0) to (0, 1), reaches the apple, which vanishes halfway through it.
  Act(AddPiece(steer, "food-apple", PlaceOfCell(APPLE), FOOD)).Fade(TimeOfStep(4) + STEP / 2, 0, 0);
  AddSnake(steer, {.segments = {{-2, -2}, {-3, -2}, {-4, -2}}, .allFood = {APPLE}},
           {EAST, EAST, NORTH, NORTH, NORTH, EAST, EAST, EAST});
  // Each drag ends before the step that turns: the first at 0.65 + 0.25 = 0.9 seconds, the turn
  // north at 1.1.
  AddHand(steer, {120, -120})
      .Drag(TimeOfStep(1) - 0.1f, {120, -30}, 0.25f)
      .Drag(TimeOfStep(4) - 0.1f, {210, -30}, 0.25f)
      .Fade(TimeOfStep(6), 0);

  SceneObject& care = AddTutorialPage(tutorial, SnakeTexts::TAKE_CARE, 3.6f);
  AddArena(care);
  // The fifth step ends at (1, 0), heading south. The body still covers (1, -1), so the sign
  // appears there instead of a sixth step.
  AddSnake(care,
           {.segments = {{3, -1}, {2, -1}, {1, -1}, {0, -1}, {-1, -1}, {-2, -1}, {-3, -1}, {-4, -1}, {-4, 0}, {-4, 1}}},
           {NORTH, NORTH, WEST, WEST, SOUTH});
  Act(AddImage(care, "Crash", At(CENTER, Vec2{1, -0.8f} * CELL, {CELL, CELL}), "kit/icon-close", Look::ERROR_TEXT))
      .Appear(TimeOfStep(5));
}

}  // namespace Snake2
