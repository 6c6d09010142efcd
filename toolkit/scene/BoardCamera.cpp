/*
 * Derives zoom and position afresh from the screen and its safe area, on enabling and after each
 * frame, so changes to the fields take effect by themselves.
 */
#include "toolkit/scene/BoardCamera.h"

#include "engine/core/SceneObject.h"
#include "engine/draw/Screen.h"

namespace {

constexpr Vec2 CANVAS{750, 1334};
constexpr float DEPTH = -10;

}  // namespace

void BoardCamera::Fit() {
  Vec2 screen = Screen::Get().Size();
  Rect safe = Screen::Get().SafeArea();
  Borders margin = around * std::min(screen.x / CANVAS.x, screen.y / CANVAS.y);
  Rect room = Rect::Between(safe.Min() + Vec2{margin.left, margin.bottom}, safe.Max() - Vec2{margin.right, margin.top});
  if (room.width <= 0 || room.height <= 0) return;

  // The tighter direction decides. On a 750x1334 screen without a notch the room is 702x1088
  // pixels, so a board of 7.02x7 units gets 0.01 units per pixel and, at distance 1, a half height
  // of 6.67.
  float unitsPerPixel = std::max(boardSize.x / room.width, boardSize.y / room.height);
  Object().Get<Camera>()->halfHeight = screen.y / 2 * unitsPerPixel * distance;
  Vec2 place = (screen / 2 - room.Center()) * unitsPerPixel;
  Object().SetLocalPosition({stillPoint + (place - stillPoint) * distance, DEPTH});
}

BoardCamera& AddBoardCamera(SceneObject& root, Vec2 boardSize) {
  SceneObject& object = root.AddChild("Camera");
  object.Add<Camera>();
  auto& camera = object.Add<BoardCamera>();
  camera.boardSize = boardSize;
  return camera;
}
