#pragma once

#include "shell/match/GameInfo.h"

// A minimal game, which is won by tapping a button three times. It is an example for new games, and not in the menu.
namespace Sample {

// Everything that the app knows about this game.
GameInfo Describe();

}  // namespace Sample
