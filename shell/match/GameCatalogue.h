#pragma once

#include <span>
#include <vector>

#include "shell/match/GameInfo.h"

// Sets the list of the app's games, which replaces any previous one. Each section of the menu shows its games in this
// order.
void RegisterGames(std::vector<GameInfo> games);

std::span<const GameInfo> GameCatalogue();
// Null if there is no game with that id.
const GameInfo* FindGame(std::string_view id);
