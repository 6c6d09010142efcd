#pragma once

#include "Games/Separate/Minesweeper/Engine/BufferKeeper.h"

// Finds the moves that are certain to be right. Every open number is an equation for the mines among its hidden
// neighbours, and these equations are solved together.
namespace Minesweeper::Engine {

// A local pass only uses hidden nodes next to open numbers. A global pass uses all hidden nodes, and also the number of
// remaining mines.
enum class Pass { Local, Global };

// Collects the open numbers that still have hidden neighbours, and the hidden nodes for the pass.
void CollectNodes(Matrix<Node> board, BufferKeeper& buffers, Pass pass);

// Writes the certain moves of the position to `buffers.Turns`, and returns their number. All flags must be correct. The
// calculation uses single precision, a fixed order and exact comparisons, so the same position always gives the same
// moves.
int CalculateTurns(Matrix<Node> board, BufferKeeper& buffers, Pass pass);

// Transforms a system of equations to reduced row echelon form.
void GaussEliminate(Matrix<float> matrix);

}  // namespace Minesweeper::Engine
