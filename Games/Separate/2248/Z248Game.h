#pragma once

#include <optional>
#include <vector>

#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"
#include "toolkit/Grid2D.h"

// 2248: the player joins neighbouring blocks, two equal ones first and then always the same number or its double. They
// become one block that is worth at least their sum. Blocks fall down, new ones follow from above, and the smallest
// numbers disappear for good as the highest one grows.
namespace Z248 {

struct Settings {
  int rows = 0, columns = 0;
  // That a new game starts with.
  int numUndos = 0;
  // Every new highest block takes the smallest numbers away, not only those of certain heights.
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

// What is saved of a game.
struct StateForDiff {
  double score = 0;
  std::vector<BlockInf> blocks;
  double minBlockNumber = 2;
  bool gameIsFinished = true;

  JSON_MEMBERS(score, blocks, minBlockNumber, gameIsFinished)
};

// Blocks that fell down, and new ones above them. Both from the left to the right, and from the bottom up.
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
  bool minimumRose;  // blocks below the new minimum have to go
};

// One game of 2248. After a chain the screen calls Refill, then CheckForNewHigh, and when the minimum rose,
// RemoveBlocksBelowMinimum and Refill again.
class Z248Game {
 public:
  // Starts empty; the first refill fills it.
  explicit Z248Game(const Settings& settings)
      : board(settings.columns, settings.rows), eliminateEveryNewHigh(settings.eliminateEveryNewHigh) {}
  // None when there is nothing to resume, or nothing that makes sense on this board. A refill must follow.
  static std::optional<Z248Game> Resume(const StateForDiff& state, const Settings& settings);

  // The values; 0 is an empty place.
  const Grid2D<double>& Blocks() const { return board; }
  double Score() const { return score; }
  double HighestBlockNumber() const { return highestBlockNumber; }
  double MinBlockNumber() const { return minBlockNumber; }

  // Whether the chain may go on to this block.
  bool CanJoin(const std::vector<Vec2Int>& chain, Vec2Int block) const;
  // What the chain would become.
  double GetNewTileValue(const std::vector<Vec2Int>& chain) const;
  // Makes it that, where it ends. The chain must have two blocks or more.
  BlockInf Merge(const std::vector<Vec2Int>& chain);

  Refill RefillBoard(Random& random);
  std::optional<NewHigh> CheckForNewHigh();
  std::vector<BlockInf> RemoveBlocksBelowMinimum();
  void MultiplyAllBlocksBy(double factor);

  // The board is full, no block has an equal neighbour, and none is about to go because of a new highest one.
  bool AreWeStuck() const;

  // A stuck game leaves nothing to resume.
  StateForDiff ToState() const;

 private:
  // What the minimum is once this is the highest block.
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
