#pragma once

#include "Games/Separate/Minesweeper/Engine/Board.h"
#include "Games/Separate/Minesweeper/Engine/StackMemory.h"

namespace Minesweeper::Engine {

// The working memory of a deduction, which is allocated once and reused for each pass.
class BufferKeeper {
 public:
  BufferKeeper(int nodeCount, int mineCount)
      : Turns(&memory.pool),
        RevealedMineCountNodeIndexes(&memory.pool),
        AdjacentHiddenNodeIndexes(&memory.pool),
        Grid(&memory.pool) {
    Turns.reserve(nodeCount);
    RevealedMineCountNodeIndexes.reserve(nodeCount - mineCount);
    AdjacentHiddenNodeIndexes.reserve(nodeCount);
    Grid.resize(std::size_t(nodeCount) * nodeCount);
  }

 private:
  StackMemory<96 * 1024> memory;  // enough for 150 nodes

 public:
  std::pmr::vector<Turn> Turns;                        // the certain moves, in the order they were found
  std::pmr::vector<int> RevealedMineCountNodeIndexes;  // open numbers beside hidden nodes: one equation each
  std::pmr::vector<int> AdjacentHiddenNodeIndexes;     // hidden nodes: one unknown each
  std::pmr::vector<float> Grid;                        // the equations
};

}  // namespace Minesweeper::Engine
