#pragma once

#include "Games/Separate/92_FLOW/View/Flow.h"
#include "toolkit/look/Look.h"

namespace Flow {

// Shared by the board and the lessons of the tutorial. Lengths are in the grid's own units, except for the rim around
// the grid, which is in canvas units.
constexpr float TILE = FlowGrid::TILE, TILE_MARGIN = 4, RIM = 9;
constexpr Vec2 DOT{106, 106}, SIGN{54, 54};
constexpr Color BOARD = Lerp(Look::SAND, Look::LINE, 0.3f), CELL = Look::CARD;

Paint PaintOf(int colour);

}  // namespace Flow
