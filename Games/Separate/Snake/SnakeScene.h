#pragma once

#include "engine/core/SceneObject.h"

namespace Snake2 {

// Makes the game and its tutorial known under the game's id.
void RegisterScene();
void BuildTutorial(SceneObject& tutorial);

}  // namespace Snake2
