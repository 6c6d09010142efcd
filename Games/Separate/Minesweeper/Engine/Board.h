#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

#include "foundation/TextForm.h"

// The minesweeper engine works on boards as flat arrays of nodes, row by row, that its caller owns. It keeps nothing
// between calls, so different boards may be worked on from different threads.
namespace Minesweeper::Engine {

enum class NodeState { Hidden, Revealed, Flagged };

// One square: what lies in it, and what the player sees of it.
struct Node {
  std::int32_t Index = 0;
  bool HasMine = false;
  std::uint8_t MineCount = 0;  // mines among the neighbours; 0 for a node that holds a mine itself
  NodeState State = NodeState::Hidden;

  bool operator==(const Node&) const = default;
  std::string ToString() const;
  std::string NewNodeCtor() const;
};

enum class NodeOperation { Reveal, Flag, RemoveFlag, Chord };

// A move: what to do with which node.
struct Turn {
  std::int32_t NodeIndex = 0;
  NodeOperation Operation = NodeOperation::Reveal;

  bool operator==(const Turn&) const = default;
  std::string ToString() const;
  std::string NewTurnCtor() const;
};

// Rows of equal length over elements that somebody else owns.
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
  // In a system of equations: the coefficients of a row, and the number on its right side.
  std::span<T> Vector(int row) const { return Row(row).first(ColumnCount - 1); }
  T& Augment(int row) const { return (*this)(row, ColumnCount - 1); }

  // Walks through the rows.
  std::vector<std::span<T>> GetEnumerator() const {
    std::vector<std::span<T>> rows;
    for (int i = 0; i < RowCount; ++i) rows.push_back(Row(i));
    return rows;
  }
  // A line for each row, and a tab behind each element.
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
// The neighbours of a node, from up left to down right; -1 where the board ends.
using Neighbours = std::array<int, MaxNodeEdges>;
Neighbours AdjacentNodeIndexes(int nodeCount, int index, int columnCount);
inline Neighbours AdjacentNodeIndexes(Matrix<Node> board, int index) {
  return AdjacentNodeIndexes(int(board.Nodes.size()), index, board.ColumnCount);
}
bool AreNodesAdjacent(int nodeCount, int columnCount, int nodeIndexOne, int nodeIndexTwo);
// How many of these mines lie beside the node.
int GetAdjacentMineCount(std::span<const int> mines, Matrix<Node> board, int index);
int GetAdjacentFlaggedNodeCount(Matrix<Node> board, int index);
bool HasHiddenAdjacentNodes(Matrix<Node> board, int index);

enum class BoardStatus { Pending, Failed, Completed };
BoardStatus Status(std::span<const Node> nodes);
int MineCount(std::span<const Node> nodes);
int FlaggedNodesCount(std::span<const Node> nodes);
// Mines without a flag; negative when there are more flags than mines.
int FlagsAvailable(std::span<const Node> nodes);
bool AllMinesFlagged(std::span<const Node> nodes);
bool IsComplete(std::span<const Node> nodes);

// Plays a turn without asking whether it is allowed. The turn must name a node of the board.
void ComputeBoard(Matrix<Node> board, Turn turn);

class InvalidGameStateException : public std::runtime_error {
  using runtime_error::runtime_error;
};
// Throws InvalidGameStateException, saying why, when the rules forbid the turn.
void EnsureValidBoardConfiguration(Matrix<Node> board, Turn turn);

// The board as a list of node constructions, one a line, to be pasted into a test.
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
