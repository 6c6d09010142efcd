#pragma once

#include <span>
#include <vector>

#include "shell/match/GameInfo.h"

// Makes these games, and no others, known to the app: section by section, in the order of the menu.
void RegisterGames(std::vector<GameInfo> games);

std::span<const GameInfo> GameCatalogue();
// None when there is no game of that id.
const GameInfo* FindGame(std::string_view id);
