#pragma once

#include "Games/Separate/75_WORDFINDER/View/Wordfinder.h"

namespace Wordfinder {

// Shared by the crossword and the lessons of the tutorial. CELL is the distance between the centres of two
// neighbouring tiles.
constexpr float CELL = 111;
constexpr Color ACCENT = Hex(0x56B6BB);

constexpr TextStyle Letters(float size) { return {.size = size, .weight = FontWeight::Bold, .wraps = false}; }
Tile& AddTile(SceneObject& parent, Vec2 place);

}  // namespace Wordfinder
