#pragma once

#include "engine/core/SceneObject.h"

// Shows that a match has ended in a draw. The note pops up over the game and is destroyed with it.
void ShowDrawNote(SceneObject& game);
