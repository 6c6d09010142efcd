#pragma once

#include <span>

#include "shell/gameview/GameInfo.h"

// All games of the app, section by section, in the order of the menu.
std::span<const GameInfo> GameCatalogue();
// None when there is no game of that id.
const GameInfo* FindGame(std::string_view id);
