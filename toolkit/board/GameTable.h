#pragma once

#include "BrenvikFramework/input/BTouchable.h"

// Scales a board so that it is as large as the rectangle around it allows.
class BoardFit : public Component {
 public:
  // Stays free on every side, in the board's own space.
  float margin = 15;

  void OnEnable() override { OnFrame(); }
  void OnFrame() override;
};

// An empty board in the middle of an area. What lies on it is measured from its middle, in the units of its size.
SceneObject& AddFittedBoard(SceneObject& area, Vec2 size);

// What a board game begins with.
struct GameTable {
  // For the board.
  SceneObject& area;
  // Hears one finger at a time, anywhere but on buttons and popups, and takes a slow tap for a tap.
  BTouchable& touchable;
};
// With a camera. The area keeps its distances from the sides of the safe area.
GameTable AddGameTable(SceneObject& root, Borders around);
