#include "Games/Separate/Minesweeper/Engine/Deduction.h"

#include <algorithm>

namespace Minesweeper::Engine {
namespace {

bool IsOpenNumber(Node node) { return node.State == NodeState::Revealed && node.MineCount > 0; }

bool TouchesOpenNumber(Matrix<Node> board, int index) {
  return std::ranges::any_of(AdjacentNodeIndexes(board, index),
                             [&](int i) { return i >= 0 && IsOpenNumber(board[i]); });
}

// The position of a node in a sorted list; -1 if it isn't in it.
int PositionIn(const std::pmr::vector<int>& nodes, int index) {
  auto found = std::ranges::lower_bound(nodes, index);
  return found != nodes.end() && *found == index ? int(found - nodes.begin()) : -1;
}

// One pass of the deduction over a position.
class MatrixSolver {
 public:
  MatrixSolver(Matrix<Node> board, BufferKeeper& buffers, Pass pass)
      : board(board),
        isGlobal(pass == Pass::Global),
        turns(buffers.Turns),
        numbers(buffers.RevealedMineCountNodeIndexes),
        unknowns(buffers.AdjacentHiddenNodeIndexes),
        matrix({}, 0) {
    turns.clear();
    CollectNodes(board, buffers, pass);
    std::size_t columns = unknowns.size() + 1, rows = numbers.size() + isGlobal;
    if (buffers.Grid.size() < columns * rows) buffers.Grid.resize(columns * rows);
    matrix = Matrix(std::span(buffers.Grid).first(columns * rows), int(columns));
  }

  void Solve() {
    if (numbers.empty()) return;
    WriteEquations();
    while (ReduceMatrix()) {
    }
    GaussEliminate(matrix);
    for (int row = 0; row < matrix.RowCount; ++row) ReadReducedRow(row);
  }

 private:
  void WriteEquations() {
    std::ranges::fill(matrix.Nodes, 0.0f);
    for (int row = 0; row < int(numbers.size()); ++row) {
      for (int i : AdjacentNodeIndexes(board, numbers[row])) {
        if (i >= 0 && board[i].State == NodeState::Hidden) matrix(row, PositionIn(unknowns, i)) = 1;
      }
      matrix.Augment(row) = float(board[numbers[row]].MineCount - GetAdjacentFlaggedNodeCount(board, numbers[row]));
    }
    if (!isGlobal) return;
    std::ranges::fill(matrix.Vector(matrix.RowCount - 1), 1.0f);
    matrix.Augment(matrix.RowCount - 1) = float(FlagsAvailable(board.Nodes));
  }

  void TryAddTurn(Turn turn) {
    if (std::ranges::find(turns, turn) == turns.end()) turns.push_back(turn);
  }

  void ZeroifyColumn(int column) {
    for (int row = 0; row < matrix.RowCount; ++row) matrix(row, column) = 0;
  }

  // Applies the two rules that need no algebra: if all mines of a number are found, its other neighbours are safe; and
  // if it has as many hidden neighbours as missing mines, all of them are mines. Each decided node is removed from the
  // equations at once, which simplifies later rows. Returns whether anything was found.
  bool ReduceMatrix() {
    bool changed = false;
    for (int row = 0; row < matrix.RowCount; ++row) {
      float augment = matrix.Augment(row);
      if (augment < 0) continue;
      float sum = 0;
      for (float coefficient : matrix.Vector(row)) sum += coefficient;
      if (augment != 0 && augment != sum) continue;

      for (int column = 0; column < int(unknowns.size()); ++column) {
        if (matrix(row, column) != 1) continue;
        changed = true;
        ZeroifyColumn(column);
        if (augment == 0) {
          TryAddTurn({unknowns[column], NodeOperation::Reveal});
        } else {
          TryAddTurn({unknowns[column], NodeOperation::Flag});
          CountMineAsFound(unknowns[column]);
        }
      }
    }
    return changed;
  }

  void CountMineAsFound(int index) {
    for (int i : AdjacentNodeIndexes(board, index)) {
      int row = i < 0 ? -1 : PositionIn(numbers, i);
      if (row >= 0) matrix.Augment(row) -= 1;
    }
    if (isGlobal) matrix.Augment(matrix.RowCount - 1) -= 1;
  }

  // An equation determines all its nodes if its right-hand side is the lowest or highest possible value of the
  // left-hand side.
  void ReadReducedRow(int row) {
    float augment = matrix.Augment(row), positive = 0, negative = 0;
    for (float coefficient : matrix.Vector(row)) (coefficient > 0 ? positive : negative) += coefficient;
    if (augment != negative && augment != positive) return;

    for (int column = 0; column < int(unknowns.size()); ++column) {
      float coefficient = matrix(row, column);
      if (coefficient == 0) continue;
      bool isMine = augment == negative ? coefficient < 0 : coefficient > 0;
      TryAddTurn({unknowns[column], isMine ? NodeOperation::Flag : NodeOperation::Reveal});
    }
  }

  Matrix<Node> board;
  bool isGlobal;
  std::pmr::vector<Turn>& turns;
  std::pmr::vector<int>& numbers;   // the node of each row
  std::pmr::vector<int>& unknowns;  // the node of each column
  Matrix<float> matrix;
};

}  // namespace

void CollectNodes(Matrix<Node> board, BufferKeeper& buffers, Pass pass) {
  auto& numbers = buffers.RevealedMineCountNodeIndexes;
  auto& unknowns = buffers.AdjacentHiddenNodeIndexes;
  numbers.clear();
  unknowns.clear();
  for (Node node : board.Nodes) {
    if (IsOpenNumber(node) && HasHiddenAdjacentNodes(board, node.Index)) numbers.push_back(node.Index);
    if (node.State != NodeState::Hidden) continue;
    if (pass == Pass::Global || TouchesOpenNumber(board, node.Index)) unknowns.push_back(node.Index);
  }
}

int CalculateTurns(Matrix<Node> board, BufferKeeper& buffers, Pass pass) {
  MatrixSolver(board, buffers, pass).Solve();
  return int(buffers.Turns.size());
}

void GaussEliminate(Matrix<float> matrix) {
  int lead = 0;
  for (int row = 0; row < matrix.RowCount && lead < matrix.ColumnCount; ++row, ++lead) {
    int pivot = row;
    while (matrix(pivot, lead) == 0) {
      if (++pivot < matrix.RowCount) continue;
      pivot = row;
      if (++lead == matrix.ColumnCount) return;
    }
    std::span<float> pivotRow = matrix.Row(row);
    if (pivot != row) std::ranges::swap_ranges(pivotRow, matrix.Row(pivot));
    float divisor = matrix(row, lead);
    for (float& value : pivotRow) value /= divisor;

    for (int other = 0; other < matrix.RowCount; ++other) {
      float factor = matrix(other, lead);
      if (other == row || factor == 0) continue;
      std::span<float> otherRow = matrix.Row(other);
      for (int column = 0; column < matrix.ColumnCount; ++column) otherRow[column] -= factor * pivotRow[column];
    }
  }
}

}  // namespace Minesweeper::Engine
