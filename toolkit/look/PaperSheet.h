#pragma once

#include "engine/ui/Graphic.h"

// A sheet of paper that begins with a cut edge, one slow wave, and fills the rest of its rectangle. The wave runs
// between 14 and 78 units below the upper side.
class PaperSheet : public Graphic {
 public:
  enum class Edge { Wave, Mirrored };

  PaperSheet(Color newColor, Edge edge);

  Edge edge;

  void Draw(Painter& painter) const override;

 private:
  Picture wave;
};

// Neighbouring sheets have their waves mirrored.
PaperSheet& AddSheet(SceneObject& parent, std::string name, const Placement& placement, Color color,
                     PaperSheet::Edge edge = PaperSheet::Edge::Wave);
