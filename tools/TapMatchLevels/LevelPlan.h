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

// The shapes and the scheme of a level.
struct Theme {
  int shape;
  int emblem;
  Scheme scheme;
};
// Returns a theme for each level, so that no shape or scheme is repeated too soon.
std::vector<Theme> ChooseThemes(const std::vector<Shape>& shapes, Random& random);
