#pragma once

#include "shell/gameview/GameInfo.h"

// The smallest game, to copy when you begin one: three taps on a button win. The menu does not list it.
namespace Sample {

// Makes the game known under its id, and tells the frame what it needs.
GameInfo RegisterScene();

}  // namespace Sample
