#pragma once

#include "Games/Separate/Sudoku/SudokuList.h"

// Creates puzzles: a solved grid, with holes that leave only one solution.
namespace Sudoku::HoleGenerator {

Grid RandomSolvedGrid(Random& random);

// Returns 0, 1, or 2 for two or more.
int CountSolutions(const Grid& grid);

// Creates holes in symmetric groups of four and two first, and then single ones, until there are about `desiredHoles`
// or no more are possible.
Grid FastClearance(Grid grid, int desiredHoles, Random& random);

}  // namespace Sudoku::HoleGenerator
