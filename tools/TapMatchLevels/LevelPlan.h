#pragma once

#include <vector>

#include "tools/TapMatchLevels/LevelDesign.h"

// What a level at one place of the game should be like.
struct LevelPlan {
  int number;
  int chapter;
  // Within the chapter, from 1.
  int position;
  int tiles;
  int maxLayers;
  int minIcons, maxIcons;
  // How often someone between a novice and a careful player should win without help.
  double ease;
  // The largest part that may lie out of sight at the start.
  double maxHidden;
};

// Difficulty rises slowly over the chapters and breathes within every ten levels: two peaks, each followed by a rest.
LevelPlan PlanLevel(int number);

// The shape and the scheme for each place, such that nothing comes again too soon.
struct Theme {
  int shape;
  int emblem;
  Scheme scheme;
};
std::vector<Theme> ChooseThemes(const std::vector<Shape>& shapes, Random& random);
