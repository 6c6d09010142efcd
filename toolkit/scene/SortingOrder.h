#pragma once

#include "engine/core/SceneObject.h"

namespace Utils {

// Moves a whole object up or down in the drawing order: its groups and canvases, and everything that it draws in the
// world. Sprites move by twice as much. Interface elements keep their order, as they move with their canvas.
void AdjustSortingOrder(SceneObject& object, int adjustment);
// Changes the sprite of the object itself. If it has none, this is logged.
void SetSortingOrder(const SceneObject& object, int order);

}  // namespace Utils
