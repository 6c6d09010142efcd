/*
 * Builds two tutorial pages on which a hand solves a small puzzle. AddPage finds the start
 * position on a SlidingBoard, then replays the taps on that same board and schedules a movement
 * for each piece that slides. The board thus runs through the whole solution while the page is
 * being built, and the actors play it back later.
 */
#include "Games/Separate/SlidingPuzzle/Game.h"
#include "Games/Separate/SlidingPuzzle/SlidingBoard.h"
#include "Games/Separate/SlidingPuzzle/SlidingPuzzleButton.h"
#include "Games/Separate/SlidingPuzzle/SlidingPuzzleScene.h"
#include "Games/Separate/SlidingPuzzle/SlidingPuzzleTexts.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace SlidingPuzzle {
namespace {

constexpr float BOARD_SCALE = 0.51f;
constexpr float FIRST_TAP = 0.8f, TAP_STEP = 0.9f, SLIDE = 0.2f;

// Adds a page with a puzzle whose gap is first at `gap`, and which is solved by tapping the cells in `taps`. The last
// of them must be the bottom right one, where the gap ends.
void AddPage(SceneObject& tutorial, const StringaTradotta& text, const Picture& picture, Vec2Int gap,
             const std::vector<Vec2Int>& taps) {
  SlidingBoard board;
  // Starts from the solved board and visits the cells backwards, so that the taps solve it again.
  // On the first page the gap goes from {2, 2} to {2, 1}, {1, 1} and finally {1, 0}.
  for (auto tap = taps.rbegin(); tap != taps.rend(); ++tap) board.Slide(board.PieceAt(*tap));
  board.Slide(board.PieceAt(gap));

  // The time at which the last slide ends: three taps give 0.8 + 2 * 0.9 + 0.2 = 2.8 seconds.
  // There must be at least one tap.
  float solved = FIRST_TAP + float(taps.size() - 1) * TAP_STEP + SLIDE;
  SceneObject& stage = AddTutorialPage(tutorial, text, solved + 2);
  SceneObject& well = AddBoard(stage, {});
  well.Parent()->SetLocalScale(BOARD_SCALE);
  auto placeOf = [&](Vec2Int cell) { return PlaceOfCell(cell, board.GameField(), PlaceOf(well).Size()); };
  std::vector<Actor*> pieces;
  for (int piece = 0; piece < board.GhostPiece(); ++piece) {
    SceneObject& object = AddPiece(well, picture, board.HomeOf(piece), board.GameField());
    PlaceOf(object).SetAnchoredPosition(placeOf(board.PositionInGrid(piece)));
    pieces.push_back(&Act(object));
  }
  Act(AddElement(well, "Whole", Filling()).Add<Image>(picture)).Fade(-1, 0).Fade(solved + 0.2f, 1, 0.6f);

  // The hand is a child of the unscaled stage, so places on the board need the board's scale.
  Actor& hand = AddHand(stage, placeOf(taps.front()) * BOARD_SCALE);
  for (float at = FIRST_TAP; Vec2Int tap : taps) {
    hand.Move(at - 0.5f, placeOf(tap) * BOARD_SCALE).Tap(at - 0.1f);
    // The board changes at once, so PositionInGrid() already returns the place where the piece
    // will end.
    for (int piece : board.Slide(board.PieceAt(tap)))
      pieces[piece]->Move(at, placeOf(board.PositionInGrid(piece)), SLIDE);
    at += TAP_STEP;
  }
  hand.Fade(solved, 0);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  Picture picture = FindPicture("art/scenes/lighthouse");
  AddPage(tutorial, SlidingPuzzleTexts::SLIDE_ONE, picture, {1, 0}, {{1, 1}, {2, 1}, {2, 2}});
  AddPage(tutorial, SlidingPuzzleTexts::SLIDE_ROW, picture, {0, 0}, {{2, 0}, {2, 2}});
}

}  // namespace SlidingPuzzle
