#pragma once

#include "Games/Separate/Minesweeper/Engine/BufferKeeper.h"

// Finds moves that are certain: every open number says how many mines its hidden neighbours hold, and these equations
// are solved together.
namespace Minesweeper::Engine {

// A local pass looks at the hidden nodes beside open numbers. A global pass looks at all of them, and also uses the
// number of mines that are still to be found.
enum class Pass { Local, Global };

// Lists the open numbers that still have hidden neighbours, and the hidden nodes that the pass is about.
void CollectNodes(Matrix<Node> board, BufferKeeper& buffers, Pass pass);

// Lists the certain moves of the position in `buffers.Turns` and returns how many there are. The position's flags must
// be right. Equations are compared exactly, in single precision and in a fixed order, so the same position always gives
// the same moves.
int CalculateTurns(Matrix<Node> board, BufferKeeper& buffers, Pass pass);

// Brings a system of equations to reduced row echelon form.
void GaussEliminate(Matrix<float> matrix);

}  // namespace Minesweeper::Engine
