#pragma once

#include <string>
#include <vector>

#include "engine/base/Json.h"

// The JSON in which levels are stored.
namespace TapMatch {

// Rows from top to bottom, each with a word for every column: "_" is empty, "t" a tile, "10t" one that lies half a tile
// further right, "01t" half a tile higher, "11t" both. "t7" is a tile with icon 7.
struct LayerJson {
  std::vector<std::string> rows{};

  JSON_MEMBERS(rows)
};

struct LevelJson {
  // How many different icons the level wants.
  int iconsCount = 0;
  // Bottom layer first.
  std::vector<LayerJson> layers{};
  int initializeStackSize = 0;

  JSON_MEMBERS(iconsCount, layers, initializeStackSize)
};

struct LevelsLevelJson {
  // "Chapter" and two digits.
  std::string chapter{};
  // Within the chapter, from 1.
  int position = 0;
  std::string path{};

  JSON_MEMBERS(chapter, position, path)
};

struct LevelsJson {
  std::vector<LevelsLevelJson> levels{};

  JSON_MEMBERS(levels)
};

}  // namespace TapMatch
