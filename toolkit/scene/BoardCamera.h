#pragma once

#include "engine/draw/Camera.h"

// Makes its camera show a whole board around the origin of the world, as large as possible and in the middle of the
// space that the bar and the turn strips leave in the safe area.
class BoardCamera : public Component {
 public:
  // In units of the world.
  Vec2 boardSize{1, 1};
  // In canvas units.
  Borders around{.left = 24, .top = 128, .right = 24, .bottom = 118};
  // At 2, the camera sees twice the width and height.
  float distance = 1;
  // The place in the world that doesn't move on the screen when the distance changes.
  Vec2 stillPoint;

  void OnEnable() override { Fit(); }
  void OnAfterFrame() override { Fit(); }

 private:
  void Fit();
};

BoardCamera& AddBoardCamera(SceneObject& root, Vec2 boardSize);
