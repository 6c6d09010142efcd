/*
 * Builds the two animated tutorial pages, one for a win and one for a full grid. A Lesson sets up
 * the page with its text, a small grid and a hand, and its methods then schedule marks and
 * gestures on the page's timeline. Times are given in multiples of BEAT.
 */
#include "Games/Separate/TicTacToe/Game.h"

#include "Games/Separate/TicTacToe/TicTacToeTexts.h"
#include "Games/Separate/TicTacToe/TrisScene.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Tris {
namespace {

constexpr float LESSON_SCALE = 0.52f;
// Beside the small grid, whose cells end at x = 1.5 * 210 * 0.52, about 164.
constexpr Vec2 HAND_RESTS{215, -70};
// In seconds, from one mark to the next.
constexpr float BEAT = 0.8f;

// A page with a small grid and a hand.
struct Lesson {
  Lesson(SceneObject& tutorial, const StringaTradotta& text, float seconds)
      : stage(AddTutorialPage(tutorial, text, seconds)),
        grid(AddElement(stage, "Grid", {})),
        hand(AddHand(stage, HAND_RESTS)) {
    grid.SetLocalScale(LESSON_SCALE);
    AddBars(grid);
  }

  Actor& Add(TipoTris tipo, int cell) { return Act(AddMark(grid, tipo, MiddleOf(cell))); }
  // The X appears at `at`, but the hand sets out half a second earlier, so `at` must be at least
  // 0.5. The hand belongs to the stage and not to the scaled grid, hence the factor for its
  // target.
  Actor& Tap(float at, int cell) {
    hand.Move(at - 0.5f, MiddleOf(cell) * LESSON_SCALE).Tap(at - 0.15f).Move(at + 0.2f, HAND_RESTS);
    return Add(TipoTris::X, cell).Appear(at);
  }

  SceneObject &stage, &grid;
  Actor& hand;
};

void AddWinPage(SceneObject& tutorial) {
  Lesson lesson(tutorial, TicTacToeTexts::THREE, 7.5f * BEAT);
  lesson.Tap(BEAT, 4);
  lesson.Add(TipoTris::O, 1).Appear(2 * BEAT);
  lesson.Tap(3 * BEAT, 6);
  lesson.Add(TipoTris::O, 3).Appear(4 * BEAT);
  lesson.Tap(5 * BEAT, 2);
  WinningLine& line = AddWinningLine(lesson.grid, WINNING_LINE);
  // The factor takes the ends of the line past the centres of the corner cells, from 210 to 262.5.
  line.Lay(MiddleOf(6) * 1.25f, MiddleOf(2) * 1.25f);
  Act(line).Appear(5.4f * BEAT);
}

void AddDrawPage(SceneObject& tutorial) {
  Lesson lesson(tutorial, TicTacToeTexts::FULL, 6 * BEAT);
  auto clear = [](Actor& mark) { mark.Scale(2.5f * BEAT, 0, BEAT); };
  // With the X tapped into cell 8, these marks fill the grid without three in a row. They have
  // shrunk to nothing by beat 3.5, before the new O appears in the middle at 4.2.
  for (int cell : {0, 2, 3, 7}) clear(lesson.Add(TipoTris::X, cell));
  for (int cell : {1, 4, 5, 6}) clear(lesson.Add(TipoTris::O, cell));
  clear(lesson.Tap(BEAT, 8));
  lesson.Add(TipoTris::O, Griglia::MIDDLE).Appear(4.2f * BEAT);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddWinPage(tutorial);
  AddDrawPage(tutorial);
}

}  // namespace Tris
