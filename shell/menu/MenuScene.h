#pragma once

#include "engine/core/SceneObject.h"

// The second scene, which lasts for the whole run: the menu with its popups, and the frame around the running game.
void BuildMenuScene(SceneObject& scene);
