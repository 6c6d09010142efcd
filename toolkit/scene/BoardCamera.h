#pragma once

#include "engine/draw/Camera.h"

// Lets its camera see a board that lies around the origin of the world: whole, as large as fits, and in the middle of
// what the bar and the turn strips leave of the safe area.
class BoardCamera : public Component {
 public:
  // In units of the world.
  Vec2 boardSize{1, 1};
  // In canvas units.
  Borders around{.left = 24, .top = 128, .right = 24, .bottom = 118};
  // At 2 it sees twice as far.
  float distance = 1;
  // The place in the world that stays where it is on the screen when the distance changes.
  Vec2 stillPoint;

  void OnEnable() override { Fit(); }
  void OnAfterFrame() override { Fit(); }

 private:
  void Fit();
};

BoardCamera& AddBoardCamera(SceneObject& root, Vec2 boardSize);
