/*
 * Deals random boards until one can be solved by certain moves alone, and gives hints and verdicts
 * for positions passed in. A new board gets its mines and first dig, and then deduction and
 * ComputeBoard alternate until nothing more is certain. Hints and verdicts work on a copy, so the
 * caller's nodes stay as they are. The passes of one call share a BufferKeeper, whose moves must
 * be used before the next pass clears them.
 */
#include "Games/Separate/Minesweeper/Engine/Engine.h"

#include <algorithm>

#include "Games/Separate/Minesweeper/Engine/Deduction.h"
#include "Games/Separate/Minesweeper/Engine/Proof.h"
#include "Games/Separate/Minesweeper/Engine/Scatter.h"

namespace Minesweeper::Engine {
namespace {

constexpr int ATTEMPTS = 100;

// BufferKeeper reserves rows * columns - mineCount entries, and a negative difference would turn
// into a huge size. A board full of mines still passes.
void CheckSize(int rows, int columns, int mineCount) {
  if (rows < 0 || columns < 0 || mineCount < 0 || mineCount > rows * columns) {
    throw std::out_of_range("A board of this size can't hold that many mines");
  }
}

std::vector<Node> CopyOf(int rows, int columns, int mineCount, std::span<const Node> nodes) {
  CheckSize(rows, columns, mineCount);
  if (int(nodes.size()) != rows * columns) throw std::out_of_range("The nodes don't fill the board");
  return {nodes.begin(), nodes.end()};
}

// Plays all certain moves until there are none left. Returns whether this solved the board.
bool Solve(Matrix<Node> board, BufferKeeper& buffers, bool onlySimpleLogic) {
  // The global pass only runs if the local one found nothing. Each pass clears `Turns` first, so
  // the loop plays the moves of the last pass that ran.
  while (CalculateTurns(board, buffers, Pass::Local) > 0 ||
         (!onlySimpleLogic && CalculateTurns(board, buffers, Pass::Global) > 0)) {
    for (Turn turn : buffers.Turns) ComputeBoard(board, turn);
  }
  return std::ranges::find(board.Nodes, NodeState::Hidden, &Node::State) == board.Nodes.end();
}

}  // namespace

std::vector<Node> GenerateSolvableBoard(int rows, int columns, int mineCount, int firstTurnNodeIndex,
                                        bool onlySimpleLogic) {
  CheckSize(rows, columns, mineCount);
  if (firstTurnNodeIndex < 0 || firstTurnNodeIndex >= rows * columns) {
    throw std::out_of_range("The first dig lies outside the board");
  }
  std::vector<Node> nodes(rows * columns);
  std::vector<int> mines(mineCount);
  Matrix<Node> board(nodes, columns);
  BufferKeeper buffers(rows * columns, mineCount);
  for (int attempt = 0; attempt < ATTEMPTS; ++attempt) {
    // This overwrites every node, so nothing is left of a failed attempt. If the mines don't fit
    // outside the safe area, it throws, and no further attempt is made.
    FillCustomBoard(board, mines, firstTurnNodeIndex);
    ComputeBoard(board, {firstTurnNodeIndex, NodeOperation::Reveal});
    if (Solve(board, buffers, onlySimpleLogic)) return nodes;
  }
  return {};
}

std::optional<Turn> NextMoveForBoard(int rows, int columns, int mineCount, std::span<const Node> nodes) {
  std::vector<Node> copy = CopyOf(rows, columns, mineCount, nodes);
  Matrix<Node> board(copy, columns);
  BufferKeeper buffers(rows * columns, mineCount);
  for (Pass pass : {Pass::Local, Pass::Global}) {
    if (CalculateTurns(board, buffers, pass) > 0) return buffers.Turns.front();
  }
  // The passes may miss a move if the nodes were opened in another order than by the generator.
  return ProveTurn(board);
}

bool IsBoardSolvable(int rows, int columns, int mineCount, std::span<const Node> nodes) {
  std::vector<Node> copy = CopyOf(rows, columns, mineCount, nodes);
  BufferKeeper buffers(rows * columns, mineCount);
  return Solve(Matrix<Node>(copy, columns), buffers, false);
}

void FillCustomBoard(Matrix<Node> board, std::span<int> mines, std::optional<int> safeNodeIndex) {
  int nodeCount = int(board.Nodes.size());
  if (safeNodeIndex) {
    ScatterMines(mines, nodeCount, *safeNodeIndex, board.ColumnCount);
  } else {
    ScatterMines(mines, nodeCount);
  }
  LayMines(board, mines);
}

void LayMines(Matrix<Node> board, std::span<const int> mines) {
  for (int i = 0; i < int(board.Nodes.size()); ++i) {
    bool hasMine = std::ranges::find(mines, i) != mines.end();
    // Replacing the whole node also hides it again. A mine gets the count 0, so deduction never
    // takes a revealed mine for an open number.
    board[i] = {i, hasMine, std::uint8_t(hasMine ? 0 : GetAdjacentMineCount(mines, board, i))};
  }
}

}  // namespace Minesweeper::Engine
