#pragma once

#include "engine/core/SceneObject.h"

namespace SlidingPuzzle {

// Adds a board with its frame, 720 x 730 canvas units large and centred at `position`. Returns the recess for the
// pieces.
SceneObject& AddBoard(SceneObject& parent, Vec2 position);

}  // namespace SlidingPuzzle
