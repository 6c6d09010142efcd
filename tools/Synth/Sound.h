#pragma once

#include <vector>

#include "tools/Synth/Recipe.h"

// Both channels of a rendered sound, from -1 to 1.
struct Sound {
  std::vector<float> left, right;
};

Sound Cook(const Recipe& recipe);
