#pragma once

#include "BrenvikFramework/input/BTouchable.h"

// Scales a board so that it is as large as the rectangle around it allows.
class BoardFit : public Component {
 public:
  // The free space on every side, in the board's own units.
  float margin = 15;

  void OnEnable() override { OnFrame(); }
  void OnFrame() override;
};

// Adds an empty board in the middle of an area. Positions on it are relative to its middle, in the units of `size`.
SceneObject& AddFittedBoard(SceneObject& area, Vec2 size);

// The common parts of most board games.
struct GameTable {
  // The space for the board.
  SceneObject& area;
  // Reports one finger at a time, anywhere except on buttons and popups. Slow taps also count as taps.
  BTouchable& touchable;
};
// Also adds a camera. The area keeps the distances `around` from the edges of the safe area.
GameTable AddGameTable(SceneObject& root, Borders around);
