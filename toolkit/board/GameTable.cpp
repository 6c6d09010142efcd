/*
 * Builds the scene that board games share: a camera, a collider with a touchable for the finger,
 * and a canvas with the area for the board. A fitted board then measures itself against its parent
 * in every frame, so it follows later changes of either size.
 */
#include "toolkit/board/GameTable.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/physics/Collider2D.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectPlace.h"
#include "toolkit/scene/KeepInSafeArea.h"

namespace {

// In units of the world. This is more than the camera sees, so that fingers are also followed beside the board.
constexpr Vec2 TOUCHED{40, 40};
constexpr float SLOWEST_TAP_SECONDS = 5;

}  // namespace

void BoardFit::OnFrame() {
  Vec2 room = PlaceOf(*Object().Parent()).Size();
  Vec2 needed = PlaceOf(Object()).Size() + Vec2{margin, margin} * 2;
  // The tighter direction decides. A board of 470 by 470 with a margin of 15 needs 500, so a room
  // of 1000 by 1400 gives min(2, 2.8) = 2.
  float scale = std::min(room.x / needed.x, room.y / needed.y);
  if (scale != Object().LocalScale().x) Object().SetLocalScale(scale);
}

SceneObject& AddFittedBoard(SceneObject& area, Vec2 size) {
  return AddElement(area, "Board", At(CENTER, {}, size)).Add<BoardFit>().Object();
}

GameTable AddGameTable(SceneObject& root, Borders around) {
  root.AddChild("Camera").Add<Camera>();
  SceneObject& table = root.AddChild("Table");
  table.Add<Collider2D>(Shape2D::Box(TOUCHED));
  auto& touchable = table.Add<BTouchable>();
  touchable.maximumTouchesAllowed = 1;
  touchable.tapTimeThreshold = SLOWEST_TAP_SECONDS;

  Canvas& canvas = AddCanvas(root, "BoardCanvas");
  canvas.catchesTouches = false;
  return {AddElement(AddSafeArea(canvas.Object()), "Area", Filling(around)), touchable};
}
