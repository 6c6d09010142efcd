#pragma once

#include "engine/core/SceneObject.h"

// Says that a match has ended level: pops up over the game and goes with it.
void ShowDrawNote(SceneObject& game);
