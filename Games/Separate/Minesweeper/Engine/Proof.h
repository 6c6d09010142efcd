#pragma once

#include <optional>

#include "Games/Separate/Minesweeper/Engine/Board.h"

namespace Minesweeper::Engine {

// A certain move, if the position has one at all: a node that holds a mine, or none, in every way in which the hidden
// mines can lie. Finds what the equations of a pass miss, but takes longer. None on a board without an open number.
std::optional<Turn> ProveTurn(Matrix<Node> board);

}  // namespace Minesweeper::Engine
