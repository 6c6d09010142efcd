/*
 * Picks moves by plain search or by chance, and offers bit operations for a solver. The functions
 * here work from their arguments and share no state with each other.
 */
#include "Games/Separate/Minesweeper/Engine/Strategies.h"

#include <algorithm>

#include "Games/Separate/Minesweeper/Engine/Deduction.h"
#include "Games/Separate/Minesweeper/Engine/Scatter.h"

namespace Minesweeper::Engine {

Turn NodeStrategies::RevealFirstHiddenNode(std::span<const Node> nodes) {
  auto hidden = std::ranges::find(nodes, NodeState::Hidden, &Node::State);
  if (hidden == nodes.end()) throw std::runtime_error("No node is hidden");
  return {hidden->Index, NodeOperation::Reveal};
}

Turn NodeStrategies::RevealRandomHiddenNode(std::span<const Node> nodes) {
  int index;
  do {
    // Nodes in another state are drawn again, so each hidden node is equally likely. With 5 hidden
    // among 100, it takes 20 draws on average.
    index = StrongRandomBelow(int(nodes.size()));
  } while (nodes[index].State != NodeState::Hidden);
  return {index, NodeOperation::Reveal};
}

Turn ProbabilitySolver::ComputeTurn(Matrix<Node> board) {
  constexpr std::size_t MOST_COLUMNS = 128;
  BufferKeeper buffers(int(board.Nodes.size()), 0);
  CollectNodes(board, buffers, Pass::Local);
  std::size_t columns = buffers.AdjacentHiddenNodeIndexes.size();
  if (columns > MOST_COLUMNS) {
    throw std::runtime_error("Must use BigInteger type instead of long = " + std::to_string(columns));
  }
  if (columns == 0) throw std::runtime_error("ZXERO col");
  if (buffers.RevealedMineCountNodeIndexes.empty()) throw std::runtime_error("zero rows");
  return {0, NodeOperation::Chord};
}

bool ProbabilitySolver::IsBitSet(std::uint64_t b, int pos) { return b >> (pos & 63) & 1; }

std::uint64_t ProbabilitySolver::GetVectorSolution(std::uint64_t vector, int bits) {
  std::uint64_t rest = vector;
  // Each round clears the lowest set bit: with two bits, 10110 becomes 10100, then 10000, and the
  // result is 00110. If too few bits are set, `rest` stays 0 and the whole vector is returned.
  for (; bits > 0; --bits) rest &= rest - 1;
  return vector & ~rest;
}

}  // namespace Minesweeper::Engine
