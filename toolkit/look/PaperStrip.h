#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

// A strip of paper through points in its object's own space, with a shadow below it.
class PaperStrip : public Graphic {
 public:
  PaperStrip(Color newColor, float thickness);

  float thickness;

  const std::vector<Vec2>& Points() const { return points; }
  // The part that the old and the new points have in common stays. From there the strip runs quickly to its new end, or
  // back to it.
  void RunThrough(std::vector<Vec2> newPoints);
  // Shows the first `steps` steps from point to point at once. The last one may be a fraction.
  void Show(float steps);

  void OnFrame() override;
  void Draw(Painter& painter) const override;

 private:
  void Cut();

  std::vector<Vec2> points, seen, shadow;
  float stepsSeen = 0, stepsWanted = 0;
};

PaperStrip& AddStrip(SceneObject& parent, Color color, float thickness, std::vector<Vec2> points = {});
