#pragma once

#include <string>

#include "foundation/Difficulty.h"

// In the player's language.
std::string DifficultyName(Difficulty difficulty);
