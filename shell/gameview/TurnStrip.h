#pragma once

#include "engine/base/Math.h"
#include "engine/core/Component.h"

// Tells whose turn it is: a strip of paper in the player's colour that slides in from an edge of the screen.
class TurnStrip : public Component {
 public:
  // Its rectangle leaves the screen when it is moved by this.
  Vec2 away;

  void SlideIn();
  void SlideOut();

  void OnDisable() override { isIn = false; }

 private:
  void SlideTo(Vec2 offset);

  bool isIn = false;
};
