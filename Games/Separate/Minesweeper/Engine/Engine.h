#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Games/Separate/Minesweeper/Engine/Board.h"

// The engine's interface for the game: boards that never require guessing, and hints.
namespace Minesweeper::Engine {

// Returns a new board, row by row, that can be solved without guessing after a first dig at `firstTurnNodeIndex`. That
// node and its neighbours are not mines. The board is returned in its solved state: all mines are flagged, and the rest
// is revealed. Empty if a hundred layouts all required guessing. With `onlySimpleLogic`, the player never has to use
// the number of remaining mines.
std::vector<Node> GenerateSolvableBoard(int rows, int columns, int mineCount, int firstTurnNodeIndex,
                                        bool onlySimpleLogic = false);

// A certain move based on what the player sees, or nothing. All flags must be on mines.
std::optional<Turn> NextMoveForBoard(int rows, int columns, int mineCount, std::span<const Node> nodes);

// Whether the position can be solved with the moves of CalculateTurns alone. ProveTurn may find further certain moves.
bool IsBoardSolvable(int rows, int columns, int mineCount, std::span<const Node> nodes);

// Places the mines at random, but not on the safe node and its neighbours, and hides all nodes.
void FillCustomBoard(Matrix<Node> board, std::span<int> mines, std::optional<int> safeNodeIndex);
// Fills the board with hidden nodes and exactly these mines.
void LayMines(Matrix<Node> board, std::span<const int> mines);

}  // namespace Minesweeper::Engine
