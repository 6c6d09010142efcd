/*
 * Builds three animated pages, on each of which a hand draws the cue back from the white ball and
 * one ball rolls into a pocket. BuildTutorial names the text, the pocket and the balls; AddPage
 * works out the line of the shot backwards from the pocket. Nothing reacts to anything else here:
 * every movement is scheduled in advance on one time axis, so the constants for the times must fit
 * together. The balls, dots and cue are children of the scaled table, but the hand belongs to the
 * stage.
 */
#include "Games/Separate/Pool/Game.h"
#include "Games/Separate/Pool/PoolTexts.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace EightBall {
namespace {

// The stage shows the upper end of the table. Positions on the table are in units of its picture, from its centre.
constexpr float TABLE_SCALE = 0.8f;
// Pushes the table down so far that its upper pockets come into view: 517 * 0.8 - 310 puts them
// about 104 above the centre of the stage.
constexpr Vec2 TABLE_PLACE{0, -310};
constexpr Vec2 LEFT_POCKET{-262, 517}, RIGHT_POCKET{262, 517};
constexpr float BALL = 38, PULL = 90, BETWEEN_DOTS = 18;
// In seconds.
constexpr float PRESS = 0.4f, DRAW = 0.7f, STROKE = 1.6f, HIT = STROKE + 0.2f, ROLL = 0.5f, LOOK = 1.4f;

struct Ball {
  Vec2 place;
  Color color{};
  const char* picture = "art/pool/ball-solid";
};

// Returns the actor of the whole ball, so that the caller can chain movements which take shadow,
// face and highlight along.
Actor& AddBall(SceneObject& table, const Ball& ball) {
  SceneObject& object = AddElement(table, "Ball", At(CENTER, ball.place, {BALL, BALL}));
  AddImage(object, "Shadow", At(CENTER, {0, -3}, Vec2{BALL, BALL} * 1.5f), "art/pool/ball-shadow");
  AddImage(object, "Face", Filling(), ball.picture, ball.color);
  AddImage(object, "Highlight", Filling(), "art/pool/ball-light");
  return Act(object);
}

// Adds a page on which the hand shoots the first of the balls straight into a pocket.
void AddPage(SceneObject& tutorial, const StringaTradotta& text, Vec2 pocket, const std::vector<Ball>& balls) {
  constexpr float WAY = 150;
  SceneObject& stage = AddTutorialPage(tutorial, text, HIT + ROLL + LOOK);
  SceneObject& table = AddImage(stage, "Table", At(CENTER, TABLE_PLACE, {}), "art/pool/table").Object();
  table.SetLocalScale(TABLE_SCALE);
  // On the first page, the ball at (130, 440) has to go to (262, 517), so forward is about (0.86,
  // 0.50). This puts the white ball at about (0, 364) and the drawn position at about (-77, 319).
  Vec2 target = balls.front().place, forward = (pocket - target).Normalized();
  Vec2 white = target - forward * WAY, drawn = white - forward * PULL;

  // The dots leave out both balls: they start at 38 and end before 150 - 19 = 131, which gives six
  // dots from 38 to 128.
  for (float distance = BALL; distance < WAY - BALL / 2; distance += BETWEEN_DOTS) {
    Image& dot =
        AddImage(table, "Dot", At(CENTER, white + forward * distance, {7, 7}), "art/shared/circle", Look::CARD);
    Act(dot).Fade(0, 0, 0).Fade(PRESS + 0.3f, 1).Fade(STROKE, 0, 0.05f);
  }
  // Starts a moment before the white ball arrives at 1.8 seconds, and begins to shrink at 2.2
  // seconds, just when it has reached the pocket.
  AddBall(table, balls.front()).Move(HIT - 0.1f, pocket, ROLL).Scale(HIT + ROLL - 0.1f, 0, 0.4f);
  for (std::size_t i = 1; i < balls.size(); ++i) AddBall(table, balls[i]);
  // Stops one ball width before the target's centre, where the two balls touch.
  AddBall(table, {.place = white, .picture = "art/pool/ball-cue"}).Move(STROKE, target - forward * BALL, HIT - STROKE);

  // The pivot is the middle of the upper edge, so the position is that of the tip, and the
  // rotation below turns the cue around its tip.
  Image& cue = AddImage(table, "Cue", {.pivot = {0.5f, 1}, .position = white - forward * BALL / 2}, "art/pool/cue");
  cue.Object().SetLocalAngle(forward.Angle() - 90);
  Act(cue).Fade(0, 0, 0).Fade(PRESS + 0.2f, 1).Fade(HIT, 0);
  Act(cue).Move(PRESS + 0.2f, Lerp(white, drawn, 0.7f), DRAW).Move(STROKE - 0.06f, white, 0.08f);

  // The hand is not a child of the table, so scale and offset have to be applied by hand.
  auto onStage = [](Vec2 place) { return TABLE_PLACE + place * TABLE_SCALE; };
  AddHand(stage, onStage(white)).Drag(PRESS, onStage(drawn), DRAW).Fade(STROKE - 0.1f, 0);
}

}  // namespace

// The first ball of each list is the one that is shot, so a list must not be empty. The others
// only lie there.
void BuildTutorial(SceneObject& tutorial) {
  constexpr Color RED = Look::RED.piece, BLUE = Look::BLUE.piece;
  AddPage(tutorial, PoolTexts::SHOOT, RIGHT_POCKET, {{{130, 440}, RED}, {{-150, 430}, BLUE}});
  AddPage(tutorial, PoolTexts::AGAIN, LEFT_POCKET,
          {{{-130, 440}, RED}, {{-150, 300}, BLUE}, {{40, 450}, BLUE}, {{180, 400}, RED}});
  AddPage(tutorial, PoolTexts::BLACK_LAST, RIGHT_POCKET,
          {{.place = {150, 445}, .picture = "art/pool/ball-black"}, {{-120, 440}, BLUE}, {{190, 260}, BLUE}});
}

}  // namespace EightBall
