#pragma once

#include "engine/draw/Picture.h"
#include "engine/ui/EventSystem.h"

namespace SlidingPuzzle {

// A piece of the picture. It reacts as soon as a finger goes down, so that pushing works as well as tapping.
class SlidingPuzzleButton : public Component, public PointerDownHandler {
 public:
  Event<> onPressed;
  // The part that shakes, while the piece itself stays in its cell.
  Ref<SceneObject> face;

  void InstantMove(Vec2 position) { Object().SetLocalPosition(position); }
  // `speed` is in canvas units per second. Returns how many seconds the movement takes.
  float MoveToPosition(Vec2 position, float speed);
  // Shows that it can't be moved.
  void Shake();

  void OnPointerDown(PointerEvent&) override;

 private:
  Routine ShakeCo();

  RoutineHandle vibrating;
};

// The centre of a cell, relative to the centre of a board of this size.
Vec2 PlaceOfCell(Vec2Int cell, Vec2Int gameField, Vec2 boardSize);
// Adds the part of the picture that belongs to a cell, as a piece of cardboard at that position. Its only child is the
// face.
SceneObject& AddPiece(SceneObject& board, const Picture& picture, Vec2Int home, Vec2Int gameField);

}  // namespace SlidingPuzzle
