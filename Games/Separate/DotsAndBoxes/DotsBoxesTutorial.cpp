/*
 * Builds two animated tutorial pages from timed steps. A Lesson only places pieces and schedules a
 * hand, without a controller or the rules of the board, so each line and each closed box has to be
 * written out with its time.
 */
#include "Games/Separate/DotsAndBoxes/Game.h"

#include "Games/Separate/DotsAndBoxes/DotsAndBoxesTexts.h"
#include "Games/Separate/DotsAndBoxes/DotsBoxesScene.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace DotsBoxes {
namespace {

constexpr float LESSON_SCALE = 0.88f;
constexpr Vec2 HAND_RESTS{205, -95};

// A page with three by two boxes, and a hand.
struct Lesson {
  Lesson(SceneObject& tutorial, const StringaTradotta& text, float seconds)
      : stage(AddTutorialPage(tutorial, text, seconds)),
        board(AddElement(stage, "Board", {}), {3, 2}),
        hand(AddHand(stage, HAND_RESTS)) {
    stage.Find("Board")->SetLocalScale(LESSON_SCALE);
  }

  void Draw(float at, Vec2 line, Color color) const { Act(board.AddLine(line, color)).Appear(at); }
  // The hand lies on the unscaled stage, so the board position is scaled for it. For a tap at 1 s
  // it moves at 0.4 s, taps at 0.8 s and goes back at 1.15 s.
  void Tap(float at, Vec2 line) {
    hand.Move(at - 0.6f, board.PlaceOf(line) * LESSON_SCALE).Tap(at - 0.2f).Move(at + 0.15f, HAND_RESTS);
    Draw(at, line, Look::RED.piece);
  }
  void Close(float at, Vec2 box) const { Act(board.AddBox(box, Look::RED.piece)).Appear(at); }

  SceneObject& stage;
  BoardBuilder board;
  Actor& hand;
};

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  Lesson draw(tutorial, DotsAndBoxesTexts::DRAW, 5);
  draw.Tap(1, {0.5f, 0});
  draw.Draw(1.9f, {2, 0.5f}, Look::BLUE.piece);
  draw.Tap(3, {1, 1.5f});
  draw.Draw(3.9f, {0, 1.5f}, Look::BLUE.piece);

  Lesson close(tutorial, DotsAndBoxesTexts::CLOSE, 4.6f);
  // The upper left box then lacks only {1, 0.5}, and the box beside it lacks that line and {2,
  // 0.5}. One tap closes the first, and the chain closes the second.
  for (Vec2 line : {Vec2{0, 0.5f}, {0.5f, 0}, {0.5f, 1}, {1.5f, 0}, {1.5f, 1}}) close.board.AddLine(line);
  close.Tap(1, {1, 0.5f});
  close.Close(1.1f, {0.5f, 0.5f});
  close.Draw(1.7f, {2, 0.5f}, Look::RED.piece);
  close.Close(1.8f, {1.5f, 0.5f});
  close.Tap(3.1f, {0.5f, 2});
}

}  // namespace DotsBoxes
