#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Games/Separate/Minesweeper/Engine/Board.h"

// What the game asks of the engine: boards that never need a guess, and hints.
namespace Minesweeper::Engine {

// A new board, row by row, that can be solved from a first dig at `firstTurnNodeIndex` without a guess. That node and
// its neighbours hold no mine. The nodes come back as a solver leaves them: every mine flagged, the rest revealed.
// Empty when a hundred layouts all needed a guess. With `onlySimpleLogic` the number of remaining mines is never
// needed.
std::vector<Node> GenerateSolvableBoard(int rows, int columns, int mineCount, int firstTurnNodeIndex,
                                        bool onlySimpleLogic = false);

// A move that is certain from what the player sees, or none. Every flag of the position must stand on a mine.
std::optional<Turn> NextMoveForBoard(int rows, int columns, int mineCount, std::span<const Node> nodes);

// Whether the position can be finished without a guess.
bool IsBoardSolvable(int rows, int columns, int mineCount, std::span<const Node> nodes);

// Lays the mines anew at random, away from the safe node and its neighbours, and hides every node.
void FillCustomBoard(Matrix<Node> board, std::span<int> mines, std::optional<int> safeNodeIndex);
// Writes a hidden board that has exactly these mines.
void LayMines(Matrix<Node> board, std::span<const int> mines);

}  // namespace Minesweeper::Engine
