#pragma once

#include <vector>

#include "tools/TapMatchLevels/LevelDesign.h"

// The requirements for a level at a certain position in the game.
struct LevelPlan {
  int number;
  int chapter;
  // Within the chapter, from 1.
  int position;
  int tiles;
  int maxLayers;
  int minIcons, maxIcons;
  // How often a player between a novice and a careful one should win without powers.
  double ease;
  // The largest fraction of tiles that may be hidden at the start.
  double maxHidden;
};

// The difficulty slowly increases over the chapters. Every ten levels contain two peaks, each followed by a rest.
LevelPlan PlanLevel(int number);

// The shape and the scheme for each level, so that nothing is repeated too soon.
struct Theme {
  int shape;
  int emblem;
  Scheme scheme;
};
std::vector<Theme> ChooseThemes(const std::vector<Shape>& shapes, Random& random);
