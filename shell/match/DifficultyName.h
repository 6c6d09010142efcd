#pragma once

#include <string>

#include "foundation/Difficulty.h"

// As the player reads it.
std::string DifficultyName(Difficulty difficulty);
