#pragma once

#include "engine/core/SceneObject.h"

namespace SlidingPuzzle {

// A board in its frame, 720 x 730 with its middle at `position`. Gives the well, in which the pieces lie.
SceneObject& AddBoard(SceneObject& parent, Vec2 position);

}  // namespace SlidingPuzzle
