#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/ui/Graphic.h"

// A strip of yellow cardboard over the pieces that have won. It is invisible until Lay or Grow is called.
class WinningLine : public Component {
 public:
  Ref<Polyline> face, edge;
  Clip sound;

  // Both show the line between two places in its parent's space. Lay does so at once; Grow extends it from the middle
  // and plays its sound.
  void Lay(Vec2 from, Vec2 to);
  void Grow(Vec2 from, Vec2 to);
};

// Adds a line over everything that is already on the board.
WinningLine& AddWinningLine(SceneObject& board, float thickness);
