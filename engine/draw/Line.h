#pragma once

#include <vector>

#include "engine/draw/Drawable.h"

// A line through points in the world, with round joints and ends. The position of its object doesn't matter.
class Line : public Drawable {
 public:
  std::vector<Vec3> points;
  // At its start and at its end, in world units.
  float thickness = 0.1f, endThickness = 0.1f;

  void Draw(Painter& painter) const override;
};

// The trail of a moving object: a line along its recent path that gets thinner towards its end.
class Trail : public Drawable {
 public:
  float seconds = 0.3f;
  float thickness = 0.2f;
  // Switch this off while the object jumps to another position. The existing trail still fades as usual.
  bool leavesMore = true;

  void Clear() { steps->clear(); }

  void OnAfterFrame() override;
  void OnDisable() override { Clear(); }
  void Draw(Painter& painter) const override;

 private:
  struct Step {
    Vec3 place;
    double time;
    // Not connected to the previous point.
    bool isFirst;
  };
  Transient<std::vector<Step>> steps;
  bool wasLeaving = false;
};
