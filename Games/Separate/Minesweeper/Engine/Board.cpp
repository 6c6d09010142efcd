/*
 * Implements the rules of the engine on a flat array of nodes that the caller owns and that turns
 * change in place. A caller checks a turn with EnsureValidBoardConfiguration, plays it with
 * ComputeBoard, and reads the outcome with Status. Nearly all rules about neighbours rest on
 * AdjacentNodeIndexes, which always returns eight entries with -1 for those beyond the edge, so
 * its users must skip negative indexes before they access the board.
 */
#include "Games/Separate/Minesweeper/Engine/Board.h"

#include <fmt/format.h>

#include <algorithm>

#include "Games/Separate/Minesweeper/Engine/StackMemory.h"

namespace Minesweeper::Engine {
namespace {

const char* Name(NodeState state) {
  // The names must be in the order of the enum, as its value is the index.
  constexpr std::array NAMES{"Hidden", "Revealed", "Flagged"};
  return NAMES.at(std::size_t(state));
}

const char* Name(NodeOperation operation) {
  constexpr std::array NAMES{"Reveal", "Flag", "RemoveFlag", "Chord"};
  return NAMES.at(std::size_t(operation));
}

void RevealHiddenMines(std::span<Node> nodes) {
  for (Node& node : nodes) {
    // Flagged mines keep their flags.
    if (node.HasMine && node.State == NodeState::Hidden) node.State = NodeState::Revealed;
  }
}

// Opens everything around nodes without neighbouring mines, starting from an open one. It passes through areas that are
// already open, and stops at flags.
void TriggerChainReaction(Matrix<Node> board, int nodeIndex) {
  // The queue takes 4 bytes for each node and the list of flags one bit: 4095 nodes need 16380 +
  // 512 bytes, which fits into 20480.
  StackMemory<20 * 1024> memory;  // enough for 4095 nodes
  std::pmr::vector<bool> listed(board.Nodes.size(), false, &memory.pool);
  std::pmr::vector<int> queue(&memory.pool);
  // No node is queued twice, so with this reservation the queue never has to grow and copy itself.
  queue.reserve(board.Nodes.size());
  queue.push_back(nodeIndex);
  listed[nodeIndex] = true;
  // Uses an index, as the queue gets longer while it is walked through.
  for (std::size_t next = 0; next < queue.size(); ++next) {
    for (int i : AdjacentNodeIndexes(board, queue[next])) {
      if (i < 0 || board[i].State == NodeState::Flagged) continue;
      // This cannot open a mine as long as the counts are right, because only nodes with a count
      // of 0 get into the queue.
      board[i].State = NodeState::Revealed;
      // A node with a number is opened but not followed. The check of listed keeps two empty
      // neighbours from queueing each other forever.
      if (board[i].MineCount != 0 || listed[i]) continue;
      listed[i] = true;
      queue.push_back(i);
    }
  }
}

void Chord(Matrix<Node> board, int nodeIndex) {
  for (int i : AdjacentNodeIndexes(board, nodeIndex)) {
    // The state is read anew for each neighbour, as revealing one may already have opened others.
    // If a flag is wrong, a neighbour with a mine is revealed like any other, and the game is
    // lost.
    if (i >= 0 && board[i].State == NodeState::Hidden) ComputeBoard(board, {i, NodeOperation::Reveal});
  }
}

}  // namespace

std::string Node::ToString() const {
  return fmt::format("Index: {}, HasMine: {}, State: {}, MineCount: {}", Index, HasMine ? "True" : "False", Name(State),
                     MineCount);
}

std::string Node::NewNodeCtor() const {
  return fmt::format("new Node({}, {}, {}, NodeState.{}),", Index, HasMine, MineCount, Name(State));
}

std::string Turn::ToString() const { return fmt::format("NodeIndex: {}, Operation: {}", NodeIndex, Name(Operation)); }

std::string Turn::NewTurnCtor() const {
  return fmt::format("new Turn({}, NodeOperation.{}),", NodeIndex, Name(Operation));
}

std::string Log(std::span<const Node> nodes) {
  std::string text;
  for (const Node& node : nodes) text += node.NewNodeCtor() + "\n";
  return text;
}

Neighbours AdjacentNodeIndexes(int nodeCount, int i, int columns) {
  // The tests for left and right keep neighbours from wrapping into another row. With 3 columns
  // and 9 nodes, node 3 starts a row, so node 2 is not its neighbour; the result holds 0, 1, 4, 6
  // and 7, and -1 three times. The number of columns must not be 0.
  bool up = i >= columns, down = i < nodeCount - columns;
  bool left = i % columns != 0, right = (i + 1) % columns != 0;
  return {up && left ? i - columns - 1 : -1,
          up ? i - columns : -1,
          up && right ? i - columns + 1 : -1,
          left ? i - 1 : -1,
          right ? i + 1 : -1,
          down && left ? i + columns - 1 : -1,
          down ? i + columns : -1,
          down && right ? i + columns + 1 : -1};
}

bool AreNodesAdjacent(int nodeCount, int columnCount, int nodeIndexOne, int nodeIndexTwo) {
  Neighbours neighbours = AdjacentNodeIndexes(nodeCount, nodeIndexOne, columnCount);
  // The second index must be a real one, as -1 would be found for any node at the edge. The same
  // holds for the list of mines in the next function.
  return std::ranges::find(neighbours, nodeIndexTwo) != neighbours.end();
}

int GetAdjacentMineCount(std::span<const int> mines, Matrix<Node> board, int index) {
  return int(std::ranges::count_if(AdjacentNodeIndexes(board, index),
                                   [&](int i) { return std::ranges::find(mines, i) != mines.end(); }));
}

int GetAdjacentFlaggedNodeCount(Matrix<Node> board, int index) {
  return int(std::ranges::count_if(AdjacentNodeIndexes(board, index),
                                   [&](int i) { return i >= 0 && board[i].State == NodeState::Flagged; }));
}

bool HasHiddenAdjacentNodes(Matrix<Node> board, int index) {
  return std::ranges::any_of(AdjacentNodeIndexes(board, index),
                             [&](int i) { return i >= 0 && board[i].State == NodeState::Hidden; });
}

BoardStatus Status(std::span<const Node> nodes) {
  // Failure is checked first, because a board may have an open mine and still count as complete.
  bool failed = std::ranges::any_of(nodes, [](Node n) { return n.HasMine && n.State == NodeState::Revealed; });
  if (failed) return BoardStatus::Failed;
  return IsComplete(nodes) ? BoardStatus::Completed : BoardStatus::Pending;
}

int MineCount(std::span<const Node> nodes) { return int(std::ranges::count(nodes, true, &Node::HasMine)); }

int FlaggedNodesCount(std::span<const Node> nodes) {
  return int(std::ranges::count(nodes, NodeState::Flagged, &Node::State));
}

int FlagsAvailable(std::span<const Node> nodes) { return MineCount(nodes) - FlaggedNodesCount(nodes); }

bool AllMinesFlagged(std::span<const Node> nodes) {
  return std::ranges::all_of(nodes, [](Node n) { return !n.HasMine || n.State == NodeState::Flagged; });
}

bool IsComplete(std::span<const Node> nodes) {
  return std::ranges::all_of(nodes, [](Node n) { return n.HasMine || n.State == NodeState::Revealed; });
}

void ComputeBoard(Matrix<Node> board, Turn turn) {
  Node& node = board[turn.NodeIndex];
  switch (turn.Operation) {
    case NodeOperation::Reveal:
      // The chosen mine is opened together with all other hidden ones, after which Status returns
      // Failed.
      if (node.HasMine) return RevealHiddenMines(board.Nodes);
      // The node is opened here because the chain reaction starts with its neighbours.
      node.State = NodeState::Revealed;
      if (node.MineCount == 0) TriggerChainReaction(board, turn.NodeIndex);
      return;
    case NodeOperation::Flag:
      node.State = NodeState::Flagged;
      return;
    case NodeOperation::RemoveFlag:
      node.State = NodeState::Hidden;
      return;
    case NodeOperation::Chord:
      return Chord(board, turn.NodeIndex);
  }
}

void EnsureValidBoardConfiguration(Matrix<Node> board, Turn turn) {
  auto refuseIf = [](bool forbidden, const char* reason) {
    if (forbidden) throw InvalidGameStateException(reason);
  };
  // The order of the checks matters: the index must be known to be on the board before the node is
  // read below.
  refuseIf(Status(board.Nodes) != BoardStatus::Pending, "Turns are not allowed if board status is completed/failed");
  refuseIf(turn.NodeIndex < 0 || turn.NodeIndex >= int(board.Nodes.size()), "Turn has index outside the matrix");
  refuseIf(turn.Operation == NodeOperation::Flag && FlagsAvailable(board.Nodes) == 0, "No more flags available");

  const Node& node = board[turn.NodeIndex];
  bool isChord = turn.Operation == NodeOperation::Chord;
  if (node.State != NodeState::Revealed) {
    refuseIf(turn.Operation == NodeOperation::RemoveFlag && node.State != NodeState::Flagged,
             "Impossible to remove flag from un-flagged node");
    refuseIf(isChord, "May only chord a revealed node");
    // A node that is not open may be revealed or flagged, and a flagged one may be revealed
    // without removing its flag first.
    return;
  }
  // Revealing an open node again is allowed, though it is not a useful move.
  if (turn.Operation == NodeOperation::Reveal) return;
  refuseIf(!isChord, "Only chord/reveal operations are allowed on revealed nodes");
  refuseIf(node.MineCount == 0, "May only chord a node that has adjacent mines");
  // The numbers must be equal: around a 2, a chord is refused with one flag and also with three.
  // Whether the flags are on the right nodes is not checked.
  refuseIf(GetAdjacentFlaggedNodeCount(board, node.Index) != node.MineCount,
           "May only chord a node when adjacent mine count equals adjacent node flag count");
  refuseIf(!HasHiddenAdjacentNodes(board, node.Index), "May only chord a node that has hidden adjacent nodes");
}

}  // namespace Minesweeper::Engine
