#pragma once

#include <optional>
#include <vector>

#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"
#include "toolkit/Grid2D.h"

// 2248: the player joins neighbouring blocks, beginning with two equal ones. Each further block must have the same
// number as the one before it, or its double. The chain becomes one block that is worth at least the sum. Blocks fall
// down, new ones follow from above, and the smallest numbers disappear for good as the highest one grows.
namespace Z248 {

struct Settings {
  int rows = 0, columns = 0;
  // The number of undos at the start of a game.
  int numUndos = 0;
  // Whether every new highest number removes the smallest ones. Otherwise only certain numbers do.
  bool eliminateEveryNewHigh = false;
};
Settings GetSettings(Difficulty difficulty);

// A block and its place; row 0 is the top row.
struct BlockInf {
  double value = 0;
  int x = 0, y = 0;

  bool operator==(const BlockInf&) const = default;
  JSON_MEMBERS(value, x, y)
};

// The saved data of a game.
struct StateForDiff {
  double score = 0;
  std::vector<BlockInf> blocks;
  double minBlockNumber = 2;
  bool gameIsFinished = true;

  JSON_MEMBERS(score, blocks, minBlockNumber, gameIsFinished)
};

// The blocks that fell down, and the new ones above them. Both are listed column by column from the left, each from the
// bottom up.
struct Refill {
  struct Fall {
    int column, fromRow, toRow;

    bool operator==(const Fall&) const = default;
  };
  std::vector<Fall> falls;
  std::vector<BlockInf> newBlocks;
};

struct NewHigh {
  BlockInf block;
  bool minimumRose;  // blocks below the new minimum must be removed
};

// One game of 2248. After a chain, the screen calls RefillBoard and then CheckForNewHigh. If the minimum rose, it calls
// RemoveBlocksBelowMinimum and repeats both.
class Z248Game {
 public:
  // The board is empty until the first refill.
  explicit Z248Game(const Settings& settings)
      : board(settings.columns, settings.rows), eliminateEveryNewHigh(settings.eliminateEveryNewHigh) {}
  // Returns nothing if there is no game to resume, or if its data is invalid for this board. A refill must follow.
  static std::optional<Z248Game> Resume(const StateForDiff& state, const Settings& settings);

  // The values; 0 is an empty place.
  const Grid2D<double>& Blocks() const { return board; }
  double Score() const { return score; }
  double HighestBlockNumber() const { return highestBlockNumber; }
  double MinBlockNumber() const { return minBlockNumber; }

  // Whether this block can be added to the chain, which may still be empty.
  bool CanJoin(const std::vector<Vec2Int>& chain, Vec2Int block) const;
  // The value of the block that the chain would become.
  double GetNewTileValue(const std::vector<Vec2Int>& chain) const;
  // Replaces the chain with the block that it becomes, at the place of its last one. Returns the new block. The chain
  // must have at least two blocks.
  BlockInf Merge(const std::vector<Vec2Int>& chain);

  Refill RefillBoard(Random& random);
  std::optional<NewHigh> CheckForNewHigh();
  std::vector<BlockInf> RemoveBlocksBelowMinimum();
  void MultiplyAllBlocksBy(double factor);

  // Whether the board is full, no block has an equal neighbour, and none is about to be removed because of a new
  // highest number.
  bool AreWeStuck() const;

  // If the player is stuck, the state contains nothing to resume.
  StateForDiff ToState() const;

 private:
  // What the minimum becomes with this highest number.
  double MinimumWith(double highest) const;
  double DrawNewValue(std::vector<double>& created, Random& random) const;

  Grid2D<double> board;
  bool eliminateEveryNewHigh;
  double score = 0;
  double highestBlockNumber = 128;
  double minBlockNumber = 2;
  bool isFirstRefill = true;
};

// The smallest number that still appears once a block has reached `newHigh`.
double MinimumFor(double newHigh, double oldMinimum);

}  // namespace Z248
