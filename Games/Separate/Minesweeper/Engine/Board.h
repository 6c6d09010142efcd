#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

#include "foundation/TextForm.h"

// The minesweeper engine works on boards that are flat arrays of nodes, row by row, and belong to the caller. It has no
// state, so different threads can use it for different boards.
namespace Minesweeper::Engine {

enum class NodeState { Hidden, Revealed, Flagged };

// A square: its content, and what the player sees of it.
struct Node {
  std::int32_t Index = 0;
  bool HasMine = false;
  std::uint8_t MineCount = 0;  // mines among the neighbours; 0 if the node itself is a mine
  NodeState State = NodeState::Hidden;

  bool operator==(const Node&) const = default;
  std::string ToString() const;
  std::string NewNodeCtor() const;
};

enum class NodeOperation { Reveal, Flag, RemoveFlag, Chord };

// A move: a node, and what to do with it.
struct Turn {
  std::int32_t NodeIndex = 0;
  NodeOperation Operation = NodeOperation::Reveal;

  bool operator==(const Turn&) const = default;
  std::string ToString() const;
  std::string NewTurnCtor() const;
};

// A view of an array as rows of equal length.
template <class T>
struct Matrix {
  std::span<T> Nodes;
  int ColumnCount = 0;
  int RowCount = 0;

  Matrix(std::span<T> nodes, int columnCount)
      : Nodes(nodes), ColumnCount(columnCount), RowCount(columnCount == 0 ? 0 : int(nodes.size()) / columnCount) {}

  T& operator[](int i) const { return Nodes[i]; }
  T& operator()(int row, int column) const { return Nodes[row * ColumnCount + column]; }
  std::span<T> Row(int row) const { return Nodes.subspan(std::size_t(row) * ColumnCount, ColumnCount); }
  // For systems of equations: the coefficients of a row, and its right-hand side.
  std::span<T> Vector(int row) const { return Row(row).first(ColumnCount - 1); }
  T& Augment(int row) const { return (*this)(row, ColumnCount - 1); }

  // All rows.
  std::vector<std::span<T>> GetEnumerator() const {
    std::vector<std::span<T>> rows;
    for (int i = 0; i < RowCount; ++i) rows.push_back(Row(i));
    return rows;
  }
  // A line for each row, with a tab after each element.
  std::string ToString() const {
    std::string text;
    for (std::span<T> row : GetEnumerator()) {
      for (const T& element : row) text += TextForm(element) + "\t";
      text += "\n";
    }
    return text;
  }
};

constexpr int MaxNodeEdges = 8;
// The neighbours of a node, from the upper left to the lower right; -1 beyond the edge of the board.
using Neighbours = std::array<int, MaxNodeEdges>;
Neighbours AdjacentNodeIndexes(int nodeCount, int index, int columnCount);
inline Neighbours AdjacentNodeIndexes(Matrix<Node> board, int index) {
  return AdjacentNodeIndexes(int(board.Nodes.size()), index, board.ColumnCount);
}
bool AreNodesAdjacent(int nodeCount, int columnCount, int nodeIndexOne, int nodeIndexTwo);
// How many of these mines are neighbours of the node.
int GetAdjacentMineCount(std::span<const int> mines, Matrix<Node> board, int index);
int GetAdjacentFlaggedNodeCount(Matrix<Node> board, int index);
bool HasHiddenAdjacentNodes(Matrix<Node> board, int index);

enum class BoardStatus { Pending, Failed, Completed };
BoardStatus Status(std::span<const Node> nodes);
int MineCount(std::span<const Node> nodes);
int FlaggedNodesCount(std::span<const Node> nodes);
// The number of mines minus the number of flags, which may be negative.
int FlagsAvailable(std::span<const Node> nodes);
bool AllMinesFlagged(std::span<const Node> nodes);
bool IsComplete(std::span<const Node> nodes);

// Plays a turn without checking whether it is allowed. The node must be on the board.
void ComputeBoard(Matrix<Node> board, Turn turn);

class InvalidGameStateException : public std::runtime_error {
  using runtime_error::runtime_error;
};
// Throws InvalidGameStateException with the reason if the rules forbid the turn.
void EnsureValidBoardConfiguration(Matrix<Node> board, Turn turn);

// The board as text, with a line for each node, for the messages of failing tests.
std::string Log(std::span<const Node> nodes);

}  // namespace Minesweeper::Engine

template <>
struct std::hash<Minesweeper::Engine::Node> {
  std::size_t operator()(const Minesweeper::Engine::Node& node) const {
    return ((std::size_t(node.Index) * 2 + node.HasMine) * 3 + std::size_t(node.State)) * 256 + node.MineCount;
  }
};

template <>
struct std::hash<Minesweeper::Engine::Turn> {
  std::size_t operator()(const Minesweeper::Engine::Turn& turn) const {
    return std::size_t(turn.NodeIndex) * 4 + std::size_t(turn.Operation);
  }
};
