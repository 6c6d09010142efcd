#pragma once

#include <optional>

#include "Games/Separate/Minesweeper/Engine/Board.h"

namespace Minesweeper::Engine {

// Finds a certain move if there is one at all: a node that is a mine in every possible layout of the hidden mines, or
// in none. This also finds moves that the equations of a pass miss, but takes longer. Returns nothing for a board
// without an open number.
std::optional<Turn> ProveTurn(Matrix<Node> board);

}  // namespace Minesweeper::Engine
