#pragma once

#include "engine/core/SceneObject.h"

namespace SlidingPuzzle {

// Makes the game and its tutorial known under the game's id.
void RegisterScene();
void BuildTutorial(SceneObject& tutorial);

// A board in its frame, 720 x 730 with its middle at `position`. Gives the well, in which the pieces lie.
SceneObject& AddBoard(SceneObject& parent, Vec2 position);

}  // namespace SlidingPuzzle
