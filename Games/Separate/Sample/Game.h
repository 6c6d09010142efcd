#pragma once

#include "shell/match/GameInfo.h"

// The smallest game: three taps on a button win. It shows how a game begins and is not in the menu.
namespace Sample {

// All that the app knows of this game.
GameInfo Describe();

}  // namespace Sample
