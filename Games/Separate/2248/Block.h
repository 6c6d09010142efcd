#pragma once

#include "engine/ui/Graphic.h"

namespace Z248 {

// The colour of a block with this number.
Color ColorOf(double value);

// A numbered bead on the board.
class Block : public Component {
 public:
  Ref<Image> bead;
  Ref<Label> number;
  // Shown around the beads with the highest number.
  Ref<SceneObject> border;
  Vec2Int cell;

  double Value() const { return value; }
  Color BeadColor() const { return bead->color; }
  void Init(double newValue);

 private:
  double value = 0;
};

}  // namespace Z248
