/*
 * Holds the rules that work on the game's own grid, and translates between this grid and the
 * engine's flat array of nodes. Square (x, y) is node x + y * width: GetNodesFromBoard numbers the
 * nodes this way, and ApplyNodes and FindHint turn an index back into a square. Changes to a cell
 * are written back with Set.
 */
#include "Games/Separate/Minesweeper/Cells.h"

#include <algorithm>

#include "Games/Separate/Minesweeper/Engine/Engine.h"

namespace Minesweeper {

Cells FreshBoard(int width, int height) {
  Cells board(width, height);
  for (auto [cell, x, y] : board) board.Set(x, y, {.position = {x, y}, .type = Cell::Type::Empty});
  return board;
}

int CountMines(const Cells& board) {
  return int(std::ranges::count_if(board, [](const auto& c) { return c.cell.type == Cell::Type::Mine; }));
}

int CountFlags(const Cells& board) {
  return int(std::ranges::count_if(board, [](const auto& c) { return c.cell.flagged; }));
}

bool IsWon(const Cells& board) {
  // Flags play no part: a board can be won without any, and flagging all mines does not win it.
  return std::ranges::all_of(board, [](const auto& c) { return c.cell.revealed || c.cell.type == Cell::Type::Mine; });
}

void GenerateMines(Cells& board, int mineCount, Random& random) {
  std::vector<Cell> safe;
  for (const auto& square : board) {
    if (square.cell.type != Cell::Type::Mine) safe.push_back(square.cell);
  }
  random.Shuffle(safe);
  // If more mines are wanted than there are free squares, all of these get one. Squares that
  // already have a mine were left out above, so the new mines add to them.
  safe.resize(std::min<std::size_t>(safe.size(), mineCount));
  for (Cell& cell : safe) {
    cell.type = Cell::Type::Mine;
    board.Set(cell.position, cell);
  }
}

void ApplyNodes(Cells& board, std::span<const Engine::Node> nodes) {
  for (const Engine::Node& node : nodes) {
    // On a board 9 squares wide, node 21 is square (3, 2), as 21 = 2 * 9 + 3.
    Vec2Int position{node.Index % board.Width(), node.Index / board.Width()};
    Cell cell = board.Get(position);
    // The mine is checked first, as a node with a mine has a count of 0 and would pass for Empty.
    cell.type = node.HasMine ? Cell::Type::Mine : node.MineCount > 0 ? Cell::Type::Number : Cell::Type::Empty;
    cell.number = node.MineCount;
    board.Set(position, cell);
  }
}

std::vector<Engine::Node> GetNodesFromBoard(const Cells& board) {
  using enum Engine::NodeState;
  std::vector<Engine::Node> nodes;
  for (const auto& [cell, x, y] : board) {
    bool isMine = cell.type == Cell::Type::Mine;
    nodes.push_back({.Index = x + y * board.Width(),
                     .HasMine = isMine,
                     .MineCount = std::uint8_t(isMine ? 0 : cell.number),
                     .State = cell.revealed  ? Revealed
                              : cell.flagged ? Flagged
                                             : Hidden});
  }
  return nodes;
}

void FinishOpenings(Cells& board) {
  std::vector<Vec2Int> open;
  for (const auto& [cell, x, y] : board) {
    if (cell.revealed && cell.type == Cell::Type::Empty) open.push_back({x, y});
  }
  while (!open.empty()) {
    Vec2Int position = open.back();
    open.pop_back();
    for (auto neighbour : board.AllNeighbours(position)) {
      Cell& cell = neighbour.cell;
      // Skipping open squares also ends the loop: a square is added only at the moment it opens,
      // so at most once.
      if (cell.revealed || cell.type == Cell::Type::Mine) continue;
      cell.revealed = true;
      // A flag on a square that opens is wrong and goes away, whereas the engine's chain reaction
      // stops at flags.
      cell.flagged = false;
      board.Set(neighbour);
      // Numbers are opened but not followed, so they form the border of the opening.
      if (cell.type == Cell::Type::Empty) open.push_back({neighbour.x, neighbour.y});
    }
  }
}

std::optional<Engine::Turn> CalculateHint(const Cells& board, int mineCount) {
  // The height comes first here, unlike in FreshBoard.
  return Engine::NextMoveForBoard(board.Height(), board.Width(), mineCount, GetNodesFromBoard(board));
}

std::optional<Hint> FindHint(const Cells& board, int mineCount, Random& random) {
  std::vector<Vec2Int> wrongFlags;
  for (const auto& [cell, x, y] : board) {
    if (cell.flagged && !cell.revealed && cell.type != Cell::Type::Mine) wrongFlags.push_back({x, y});
  }
  // Wrong flags come first because the engine takes flags as correct, and could draw false
  // conclusions from them.
  if (!wrongFlags.empty()) return Hint{random.Element(wrongFlags), Engine::NodeOperation::RemoveFlag};

  std::optional<Engine::Turn> turn = CalculateHint(board, mineCount);
  if (!turn) return {};
  return Hint{{turn->NodeIndex % board.Width(), turn->NodeIndex / board.Width()}, turn->Operation};
}

}  // namespace Minesweeper
