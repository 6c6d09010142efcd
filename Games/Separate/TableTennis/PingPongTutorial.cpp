/*
 * Builds two animated tutorial pages in which a hand plays table tennis. AddMatch sets up the
 * figures, and BuildTutorial then gives them timed moves. A stroke meets the ball only because
 * their start times agree. Red plays at negative y, blue at positive y.
 */
#include "Games/Separate/TableTennis/Game.h"
#include "Games/Separate/TableTennis/PingPongScene.h"
#include "Games/Separate/TableTennis/TableTennisTexts.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace PingPong {
namespace {

constexpr Vec2 SMALL_TABLE{222, 370}, PADDLE{56, 70}, BALL{20, 20};
constexpr float BASELINE = 145;
// The hand comes from the side, where the stage has room for it.
constexpr Vec2 GRIP{12, -4};
constexpr float HAND_ANGLE = 85;

struct Cast {
  Actor &blue, &red, &ball, &hand;
};

Actor& AddFigure(SceneObject& stage, const std::string& picture, Vec2 place, Vec2 size, Vec2 pivot = CENTER) {
  return Act(
      AddImage(stage, picture, {.pivot = pivot, .position = place, .size = size}, "art/table-tennis/" + picture));
}

// Adds a match in which the player is about to serve.
Cast AddMatch(SceneObject& stage) {
  AddFigure(stage, "table", {}, SMALL_TABLE, TABLE_PIVOT);
  Cast cast{AddFigure(stage, "paddle-blue", {-40, BASELINE}, PADDLE, BLUE_PIVOT),
            AddFigure(stage, "paddle-red", {-30, -BASELINE}, PADDLE, RED_PIVOT),
            AddFigure(stage, "ball", {-30, 35 - BASELINE}, BALL), AddHand(stage, Vec2{-30, -BASELINE} + GRIP)};
  cast.hand.Object().SetLocalAngle(HAND_ANGLE);
  return cast;
}

// The hand makes the same move shifted by GRIP, so it stays on the paddle.
void Swing(Cast& cast, float at, Vec2 to, float seconds) {
  cast.red.Move(at, to, seconds);
  cast.hand.Move(at, to + GRIP, seconds);
}

// The ball flies over the net and bounces on the table. The higher it is, the larger it looks.
void Fly(Actor& ball, float at, Vec2 bounce, Vec2 to, float seconds) {
  // The parts add up to `seconds`: with 1, the ball falls on `bounce` at 0.6, then hops for 0.2 up
  // and 0.2 down.
  float rise = 0.3f * seconds, fall = 0.3f * seconds, hop = 0.2f * seconds;
  ball.Scale(at, 1.5f, rise).Scale(at + rise, 0.9f, fall).Scale(at + rise + fall, 1.3f, hop);
  ball.Scale(at + rise + fall + hop, 1.1f, hop);
  ball.Move(at, bounce, rise + fall).Move(at + rise + fall, to, 2 * hop);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  Cast rally = AddMatch(AddTutorialPage(tutorial, TableTennisTexts::RETURN, 4));
  Swing(rally, 0.6f, {-28, 10 - BASELINE}, 0.15f);
  // The ball leaves at 0.7, within the swing from 0.6 to 0.75, and arrives at 1.7, when the next
  // flight starts. Blue is in place by 1.5.
  Fly(rally.ball, 0.7f, {20, 70}, {40, BASELINE - 25}, 1);
  rally.blue.Move(0.8f, {40, BASELINE}, 0.7f);
  Fly(rally.ball, 1.7f, {50, -65}, {60, 25 - BASELINE}, 1);
  Swing(rally, 1.8f, {60, -BASELINE}, 0.7f);
  Swing(rally, 2.6f, {58, 10 - BASELINE}, 0.12f);
  Fly(rally.ball, 2.7f, {-10, 70}, {-30, BASELINE - 25}, 1);
  rally.blue.Move(2.8f, {-30, BASELINE}, 0.7f);

  Cast smash = AddMatch(AddTutorialPage(tutorial, TableTennisTexts::SMASH, 3));
  Swing(smash, 0.9f, {10, -80}, 0.3f);
  // Ends at y 215, beyond BASELINE, and at x 100, while blue only goes to x 20. The ball is missed
  // and fades on arrival at 1.7.
  Fly(smash.ball, 1, {70, 115}, {100, 215}, 0.7f);
  smash.ball.Fade(1.7f, 0);
  smash.blue.Move(1.3f, {20, BASELINE}, 0.6f);
}

}  // namespace PingPong
