#pragma once

#include "engine/core/SceneObject.h"

// The first scene, which stays loaded for the whole run: the camera that is used unless a game has its own, the popup
// manager and the loading cover.
void BuildLoaderScene(SceneObject& scene);
