#pragma once

#include <vector>

#include "engine/draw/Drawable.h"

// A line through points of the world, with round joints and ends. Its object's own place does not matter.
class Line : public Drawable {
 public:
  std::vector<Vec3> points;
  // At its begin and at its end, in units of the world.
  float thickness = 0.1f, endThickness = 0.1f;

  void Draw(Painter& painter) const override;
};

// What a moving object leaves behind: a line along its way that grows thinner and ends where the object was a moment
// ago.
class Trail : public Drawable {
 public:
  float seconds = 0.3f;
  float thickness = 0.2f;
  // Off while the object jumps to another place; what it left before stays until its time is over.
  bool leavesMore = true;

  void Clear() { steps->clear(); }

  void OnAfterFrame() override;
  void OnDisable() override { Clear(); }
  void Draw(Painter& painter) const override;

 private:
  struct Step {
    Vec3 place;
    double time;
    // Not joined to the one before.
    bool isFirst;
  };
  Transient<std::vector<Step>> steps;
  bool wasLeaving = false;
};
