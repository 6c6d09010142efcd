#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

namespace BlockPuzzle {

// The cells of a piece, seen from its pivot (0, 0), which is always one of them.
using Shape = std::vector<Vec2Int>;

// A shape that pieces are made of. Pieces are mirrored at random but never turned, so a shape that looks different when
// turned has an entry for each way.
struct PieceInfo {
  std::string_view format;  // the shape drawn row by row, the top row first
  Difficulty difficulty;
  Shape shape;
};

// All shapes of a difficulty. Those of easy pieces hold the single cell, which always fits while a cell is free.
const std::vector<PieceInfo>& Catalogue(Difficulty difficulty);

// Each component 1 or -1.
Shape Mirrored(Shape shape, Vec2Int mirror);
Vec2Int RandomMirror(Random& random);

}  // namespace BlockPuzzle
