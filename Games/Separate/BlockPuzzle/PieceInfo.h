#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

namespace BlockPuzzle {

// The cells of a piece relative to its pivot (0, 0), which is always one of them.
using Shape = std::vector<Vec2Int>;

// The shape of a piece. Pieces are mirrored at random but never rotated, so there are separate entries for rotated
// shapes.
struct PieceInfo {
  std::string_view format;  // the shape drawn row by row, the top row first
  Difficulty difficulty;
  Shape shape;
};

// All shapes of a difficulty. Easy ones include the single cell, which fits as long as any cell is free.
const std::vector<PieceInfo>& Catalogue(Difficulty difficulty);

// The components of `mirror` are 1 or -1.
Shape Mirrored(Shape shape, Vec2Int mirror);
Vec2Int RandomMirror(Random& random);

}  // namespace BlockPuzzle
