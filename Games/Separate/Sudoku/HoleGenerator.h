#pragma once

#include "Games/Separate/Sudoku/SudokuList.h"

// Makes puzzles: a solved grid, and holes in it that leave only one solution.
namespace Sudoku::HoleGenerator {

Grid RandomSolvedGrid(Random& random);

// 0, 1, or 2 for two and more.
int CountSolutions(const Grid& grid);

// Digs holes in symmetric groups of four and of two first, then single ones until there are `desiredHoles` or no more
// are possible.
Grid FastClearance(Grid grid, int desiredHoles, Random& random);

}  // namespace Sudoku::HoleGenerator
