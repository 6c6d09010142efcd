#pragma once

#include "engine/draw/Picture.h"
#include "engine/ui/EventSystem.h"

namespace SlidingPuzzle {

// One piece of the picture. It answers as soon as a finger comes down, so pushing it works as well as tapping.
class SlidingPuzzleButton : public Component, public PointerDownHandler {
 public:
  Event<> onPressed;
  // What shakes, while the piece itself stays in its cell.
  Ref<SceneObject> face;

  void InstantMove(Vec2 position) { Object().SetLocalPosition(position); }
  // With so many units a second. Gives the seconds that it takes.
  float MoveToPosition(Vec2 position, float speed);
  // It can't go anywhere.
  void Shake();

  void OnPointerDown(PointerEvent&) override;

 private:
  Routine ShakeCo();

  RoutineHandle vibrating;
};

// Where the middle of a cell lies from the middle of a board of that size.
Vec2 PlaceOfCell(Vec2Int cell, Vec2Int gameField, Vec2 boardSize);
// The part of the picture that belongs to a cell, as a piece of cardboard that lies there. Its only child is its face.
SceneObject& AddPiece(SceneObject& board, const Picture& picture, Vec2Int home, Vec2Int gameField);

}  // namespace SlidingPuzzle
