#pragma once

#include "engine/core/SceneObject.h"

namespace Utils {

// Moves a whole object up or down in the drawing order: its groups and canvases, and what it shows in the world.
// Sprites move by twice as much. Interface elements stay, as they lie in their canvas.
void AdjustSortingOrder(SceneObject& object, int adjustment);
// Of the sprite that the object itself has; without one this is logged.
void SetSortingOrder(const SceneObject& object, int order);

}  // namespace Utils
