#pragma once

#include <vector>

#include "shell/match/GameInfo.h"

// The games of the app, sorted by section and in the order of the menu.
std::vector<GameInfo> AllGames();
