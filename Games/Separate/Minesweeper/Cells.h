#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Games/Separate/Minesweeper/Engine/Board.h"
#include "engine/base/Random.h"
#include "toolkit/Grid2D.h"

// The squares of the board, and what can be told from them alone.
namespace Minesweeper {

struct Cell {
  // Invalid is what lies outside the board. Before the first dig every square is Empty.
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
// Every square without a mine is open.
bool IsWon(const Cells& board);

// Lays so many more mines anywhere, with no promise that the board can be solved; the numbers are left as they are.
void GenerateMines(Cells& board, int mineCount, Random& random);
// Takes over the mines that the engine has laid; flags stay.
void ApplyNodes(Cells& board, std::span<const Engine::Node> nodes);
// The board as the engine reads it, row by row.
std::vector<Engine::Node> GetNodesFromBoard(const Cells& board);

// Opens what must be open around open empty squares. An opening spreads in waves, so a game that was left in the middle
// of one is saved half opened.
void FinishOpenings(Cells& board);

// One certain step for a player who is stuck: first a flag that stands on a safe square goes, then squares are dug or
// flagged that the open numbers decide. None when nothing is certain.
struct Hint {
  Vec2Int square;
  Engine::NodeOperation operation;
};
// The engine's next certain move, for a board without wrong flags.
std::optional<Engine::Turn> CalculateHint(const Cells& board, int mineCount);
std::optional<Hint> FindHint(const Cells& board, int mineCount, Random& random);

}  // namespace Minesweeper
