#pragma once

#include "engine/sound/AudioClip.h"
#include "engine/ui/Graphic.h"

// A strip of yellow cardboard over the pieces that have won. It is not seen before it is laid.
class WinningLine : public Component {
 public:
  Ref<Polyline> face, edge;
  Clip sound;

  // Between two places of its parent: at once, or growing from its middle with its sound.
  void Lay(Vec2 from, Vec2 to);
  void Grow(Vec2 from, Vec2 to);
};

// Over all that the board holds so far.
WinningLine& AddWinningLine(SceneObject& board, float thickness);
