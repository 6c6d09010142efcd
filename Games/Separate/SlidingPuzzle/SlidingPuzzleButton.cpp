/*
 * Cuts the picture into pieces, places them, and moves them on request. A button knows nothing of
 * the rules: it reports the press through onPressed, and its owner answers with a movement or a
 * shake. PlaceOfCell serves both the board and the picture, so a piece shows exactly the part that
 * belongs to its home.
 */
#include "Games/Separate/SlidingPuzzle/SlidingPuzzleButton.h"

#include <fmt/format.h>

#include "BrenvikFramework/Sequence.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/ui/Graphic.h"

namespace SlidingPuzzle {
namespace {

constexpr float SHAKE_SECONDS = 0.3f;
// How far a piece moves when it shakes, relative to the width of the board.
constexpr float SHAKE_MAGNITUDE = 0.01f;

Vec2 CellSize(Vec2 whole, Vec2Int gameField) { return {whole.x / float(gameField.x), whole.y / float(gameField.y)}; }

}  // namespace

void SlidingPuzzleButton::OnPointerDown(PointerEvent&) {
  // The new finger is already among the touches, so a press counts only if no other finger is
  // down.
  if (std::ranges::count(Input::Get().Touches(), false, &Touch::IsOver) <= 1) onPressed();
}

float SlidingPuzzleButton::MoveToPosition(Vec2 position, float speed) {
  float seconds = (position - Object().LocalPosition().XY()).Length() / speed;
  Sequence(Object()).MoveLocallyTo(Object(), position, seconds, Ease::Linear);
  return seconds;
}

void SlidingPuzzleButton::Shake() {
  // A second routine would move the same face at the same time.
  if (!vibrating.IsRunning()) vibrating = Start(ShakeCo());
}

Routine SlidingPuzzleButton::ShakeCo() {
  // Brings the piece in front of its neighbours, over which the shaking face reaches.
  Object().SetAsLastSibling();
  float reach = SHAKE_MAGNITUDE * PlaceOf(*Object().Parent()).Size().x;
  for (float t = 0; t < 1; t += Clock::Get().DeltaTime() / SHAKE_SECONDS) {
    face->SetLocalPosition({Random::Get().Range(-reach, reach), Random::Get().Range(-reach, reach)});
    co_await NextFrame();
  }
  face->SetLocalPosition({});
}

Vec2 PlaceOfCell(Vec2Int cell, Vec2Int gameField, Vec2 boardSize) {
  // Rows count downwards but y points up, hence the reversed subtraction. On a 3x3 board of 300 by
  // 300, the cell (0, 0) is (-1, 1) cells from the middle, which gives (-100, 100).
  Vec2 fromMiddle{float(cell.x) - float(gameField.x - 1) / 2, float(gameField.y - 1) / 2 - float(cell.y)};
  return fromMiddle * CellSize(boardSize, gameField);
}

SceneObject& AddPiece(SceneObject& board, const Picture& picture, Vec2Int home, Vec2Int gameField) {
  Vec2 boardSize = PlaceOf(board).Size();
  SceneObject& piece = AddElement(board, fmt::format("Piece {} {}", home.x + 1, home.y + 1),
                                  At(CENTER, PlaceOfCell(home, gameField, boardSize), CellSize(boardSize, gameField)));
  // Slightly smaller than the piece, whose edge makes the corners look round.
  SceneObject& face = AddElement(piece, "Face", Filling({1, 1, 1, 1}));
  // PlaceOfCell counts from the centre of the picture. Adding half the size makes it count from
  // the corner.
  Vec2 middle = picture.size / 2 + PlaceOfCell(home, gameField, picture.size);
  face.Add<Image>(picture.Cut(Rect::Around(middle, CellSize(picture.size, gameField))));
  AddImage(face, "Edge", Filling({-1, -1, -1, -1}), "art/sliding-puzzle/piece-edge");
  return piece;
}

}  // namespace SlidingPuzzle
