#pragma once

#include "engine/ui/Graphic.h"

namespace Z248 {

// Of a block with that number.
Color ColorOf(double value);

// A numbered bead on the board.
class Block : public Component {
 public:
  Ref<Image> bead;
  Ref<Label> number;
  // Around chosen beads, and the highest one.
  Ref<SceneObject> border;
  Vec2Int cell;

  double Value() const { return value; }
  Color BeadColor() const { return bead->color; }
  void Init(double newValue);

 private:
  double value = 0;
};

}  // namespace Z248
