#pragma once

#include "engine/base/Math.h"
#include "engine/core/Component.h"

// Shows whose turn it is with a strip of paper in the player's colour, which slides in from the edge of the screen.
class TurnStrip : public Component {
 public:
  // The offset that moves its rectangle off the screen.
  Vec2 away;

  void SlideIn();
  void SlideOut();

  void OnDisable() override { isIn = false; }

 private:
  void SlideTo(Vec2 offset);

  bool isIn = false;
};
