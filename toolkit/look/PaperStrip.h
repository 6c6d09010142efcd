#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

// A strip of paper that is laid through points in the own space of its object, with a shadow below it.
class PaperStrip : public Graphic {
 public:
  PaperStrip(Color newColor, float thickness);

  float thickness;

  const std::vector<Vec2>& Points() const { return points; }
  // What it has in common with the old way stays, and from there it runs quickly to the new end, also back.
  void RunThrough(std::vector<Vec2> newPoints);
  // Lies there at once, as far as so many steps from point to point lead.
  void Show(float steps);

  void OnFrame() override;
  void Draw(Painter& painter) const override;

 private:
  void Cut();

  std::vector<Vec2> points, seen, shadow;
  float stepsSeen = 0, stepsWanted = 0;
};

PaperStrip& AddStrip(SceneObject& parent, Color color, float thickness, std::vector<Vec2> points = {});
