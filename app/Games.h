#pragma once

#include <vector>

#include "shell/match/GameInfo.h"

// The games of the app, section by section, in the order of the menu.
std::vector<GameInfo> AllGames();
