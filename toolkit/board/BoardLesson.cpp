/*
 * Plays one move of a tutorial on a small board. The dots, the piece and the hand get their
 * animations in advance, with times that all derive from `at`, so they stay in step.
 */
#include "toolkit/board/BoardLesson.h"

namespace {

constexpr Vec2Int SQUARES{6, 4};
// The space between the board and the edges of the stage.
constexpr Borders AROUND{.left = 10, .top = 8, .right = 10, .bottom = 14};
constexpr float SLIDE_SECONDS = 0.3f;

}  // namespace

BoardLesson::BoardLesson(SceneObject& tutorial, const StringaTradotta& text, float seconds,
                         const CheckeredBoard::Colors& colors)
    : board(AddCheckeredBoard(AddElement(AddTutorialPage(tutorial, text, seconds), "Area", Filling(AROUND)), SQUARES,
                              colors)) {}

Actor& BoardLesson::Add(std::string_view picture, Vec2Int square, Color color) const {
  return Act(board.AddOnSquare("Piece", square, picture, color));
}

void BoardLesson::Play(float at, Actor& piece, Vec2Int from, const std::vector<Vec2Int>& targets) const {
  // For `at` = 2, the slide starts at 2.9 and ends at 3.2.
  float slide = at + MOVE_SECONDS - SLIDE_SECONDS;
  // `targets` must not be empty.
  Vec2 to = PlaceOf(targets.front());
  for (Vec2Int target : targets) Add("art/chess/move-dot", target).Appear(at + 0.1f).Fade(slide, 0, 0.1f);
  piece.Scale(at, 1.15f, 0.15f).Scale(at + 0.15f, 1, 0.15f).Move(slide, to, SLIDE_SECONDS);
  // The hand reaches the target at `at` + 0.7, just before its second tap at `at` + 0.75.
  AddHand(board.Object(), PlaceOf(from))
      .Fade(0, 0, 0)
      .Fade(at - 0.4f, 1)
      .Tap(at - 0.1f)
      .Move(at + 0.3f, to, 0.4f)
      .Tap(slide - 0.15f)
      .Fade(slide + 0.1f, 0);
}
