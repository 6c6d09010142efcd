#pragma once

#include "engine/ui/Graphic.h"

// A sheet of paper that fills its rectangle below a cut edge, which is a single gentle wave. The wave is between 23 and
// 69 units below the top of the rectangle.
class PaperSheet : public Graphic {
 public:
  enum class Edge { Wave, Mirrored };

  PaperSheet(Color newColor, Edge edge);

  Edge edge;

  void Draw(Painter& painter) const override;

 private:
  Picture wave;
};

// Of two neighbouring sheets, one should be mirrored.
PaperSheet& AddSheet(SceneObject& parent, std::string name, const Placement& placement, Color color,
                     PaperSheet::Edge edge = PaperSheet::Edge::Wave);
