#pragma once

#include "engine/core/SceneObject.h"

// The frame has banners for a victory and a defeat only, so a game that ends level says so itself. The note pops up
// over the game and goes with it.
void ShowDrawNote(SceneObject& game);
