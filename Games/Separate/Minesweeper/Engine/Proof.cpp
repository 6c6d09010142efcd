#include "Games/Separate/Minesweeper/Engine/Proof.h"

#include <vector>

namespace Minesweeper::Engine {
namespace {

// Enumerates the possible positions of the mines among the hidden nodes.
class MineLayouts {
 public:
  explicit MineLayouts(Matrix<Node> board) : nodes(board.Nodes.size()) {
    AddClue(FlagsAvailable(board.Nodes));
    for (const Node& node : board.Nodes) {
      if (node.State != NodeState::Revealed || node.MineCount == 0) continue;
      AddClue(node.MineCount - GetAdjacentFlaggedNodeCount(board, node.Index));
      for (int i : AdjacentNodeIndexes(board, node.Index)) {
        if (i >= 0 && board[i].State == NodeState::Hidden) Cover(i);
      }
    }
    for (const Node& node : board.Nodes) {
      if (node.State != NodeState::Hidden) continue;
      if (nodes[node.Index].clues.empty()) order.push_back(node.Index);
      nodes[node.Index].clues.push_back(0);
      ++clues[0].undecided;
    }
  }

  std::optional<Turn> FindCertainTurn() {
    if (clues.size() == 1 || !Complete(0)) return {};
    for (int index : order) {
      if (!CanBe(index, true)) return Turn{index, NodeOperation::Reveal};
      if (!CanBe(index, false)) return Turn{index, NodeOperation::Flag};
    }
    return {};
  }

 private:
  // How many of a clue's nodes are still undecided, and how many of these are mines.
  struct Clue {
    int mines = 0, undecided = 0;
  };
  struct Square {
    std::vector<int> clues;
    std::optional<bool> isMine;     // in the layout that is being tried
    bool seen[2] = {false, false};  // whether a valid layout without a mine here was found, and one with it
  };

  void AddClue(int mines) { clues.push_back({mines}); }

  void Cover(int index) {
    if (nodes[index].clues.empty()) order.push_back(index);
    nodes[index].clues.push_back(int(clues.size()) - 1);
    ++clues.back().undecided;
  }

  bool CanBe(int index, bool isMine) { return nodes[index].seen[isMine] || Try(index, isMine, 0); }

  // Decides a node, and then all others from `next` on. Afterwards, everything is undecided again.
  bool Try(int index, bool isMine, std::size_t next) {
    Square& node = nodes[index];
    node.isMine = isMine;
    bool fits = true;
    for (int i : node.clues) {
      clues[i].mines -= isMine;
      --clues[i].undecided;
      fits &= clues[i].mines >= 0 && clues[i].mines <= clues[i].undecided;
    }
    fits = fits && Complete(next);
    for (int i : node.clues) {
      clues[i].mines += isMine;
      ++clues[i].undecided;
    }
    node.isMine.reset();
    return fits;
  }

  bool Complete(std::size_t next) {
    while (next < order.size() && nodes[order[next]].isMine) ++next;
    if (next < order.size()) return Try(order[next], false, next + 1) || Try(order[next], true, next + 1);
    for (int index : order) nodes[index].seen[*nodes[index].isMine] = true;
    return true;
  }

  std::vector<Clue> clues;  // the first one counts the mines of the whole board
  std::vector<Square> nodes;
  std::vector<int> order;  // the hidden nodes, those beside open numbers first
};

}  // namespace

std::optional<Turn> ProveTurn(Matrix<Node> board) { return MineLayouts(board).FindCertainTurn(); }

}  // namespace Minesweeper::Engine
