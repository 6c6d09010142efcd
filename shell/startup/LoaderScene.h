#pragma once

#include "engine/core/SceneObject.h"

// The first scene, which lasts for the whole run: the camera that looks on while no game does, the popup manager and
// the loading cover.
void BuildLoaderScene(SceneObject& scene);
