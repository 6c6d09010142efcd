#pragma once

#include "engine/core/SceneObject.h"

// The second scene, which stays loaded for the whole run: the menu with its popups, and the frame around the games.
void BuildMenuScene(SceneObject& scene);
