#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Games/Separate/Minesweeper/Engine/Board.h"
#include "engine/base/Random.h"
#include "toolkit/Grid2D.h"

// The squares of the board, and functions that only need these.
namespace Minesweeper {

struct Cell {
  // All squares are Invalid until a game starts, and then Empty until the first dig.
  enum class Type { Invalid, Empty, Mine, Number };

  Vec2Int position;
  Type type = Type::Invalid;
  int number = 0;  // mines around a Number
  bool revealed = false;
  bool flagged = false;
  bool exploded = false;

  bool operator==(const Cell&) const = default;
};
using Cells = Grid2D<Cell>;

// A board before its first dig.
Cells FreshBoard(int width, int height);

int CountMines(const Cells& board);
int CountFlags(const Cells& board);
// Whether every square without a mine is open.
bool IsWon(const Cells& board);

// Adds this many mines at random. The board may not be solvable, and the numbers are not updated.
void GenerateMines(Cells& board, int mineCount, Random& random);
// Copies the mines and numbers from the engine's board. Flags are kept.
void ApplyNodes(Cells& board, std::span<const Engine::Node> nodes);
// Converts the board for the engine, row by row.
std::vector<Engine::Node> GetNodesFromBoard(const Cells& board);

// Opens everything around open empty squares. Openings spread gradually, so a game that was left during one is saved
// half opened.
void FinishOpenings(Cells& board);

// A single, certain step for a player who is stuck: it removes a flag from a safe square or, if no flag is wrong, digs
// or flags a square whose content is certain. FindHint returns nothing if no step is certain.
struct Hint {
  Vec2Int square;
  Engine::NodeOperation operation;
};
// The engine's next certain move, for a board without wrong flags.
std::optional<Engine::Turn> CalculateHint(const Cells& board, int mineCount);
std::optional<Hint> FindHint(const Cells& board, int mineCount, Random& random);

}  // namespace Minesweeper
