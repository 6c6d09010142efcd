#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "Games/Separate/2048/Z048GameLogic.h"
#include "engine/base/Json.h"

namespace Z048 {

// A tile and its cell.
struct BlockInf {
  int value = 0;
  int x = 0, y = 0;

  bool operator==(const BlockInf&) const = default;
  JSON_MEMBERS(value, x, y)
};

// The saved data of a game.
struct StateForDiff {
  std::int64_t score = 0;
  std::vector<BlockInf> blocks;
  bool gameIsFinished = true;
  int previousHigh = 0;
  int numUndosRemaining = 0;

  JSON_MEMBERS(score, blocks, gameIsFinished, previousHigh, numUndosRemaining)
};

// Everything that happens in one move, in the order in which it is shown. An undo plays it backwards.
struct Move {
  struct Slide {
    Vec2Int from, to;
    bool merges;  // with the tile that has stopped there

    bool operator==(const Slide&) const = default;
  };
  std::vector<Slide> slides;
  std::vector<BlockInf> merged;  // the new tiles that result from merges
  std::vector<BlockInf> spawned;
  std::optional<BlockInf> newHigh;  // a tile higher than any before it
  int points = 0;
};

// One game of 2048.
class Z048Game {
 public:
  // Starts with two tiles.
  Z048Game(const NewTileSettings& settings, Random& random);
  // Returns nothing if there is no game to resume, or if its data is invalid.
  static std::optional<Z048Game> Resume(const StateForDiff& state, const NewTileSettings& settings);

  const std::vector<BlockInf>& Blocks() const { return blocks; }
  Z048GameLogic CreateGameLogic() const;
  std::int64_t Score() const { return score; }
  bool IsOver() const { return !CreateGameLogic().IsAnyMovePossible(); }

  // Returns nothing if no tile can move in this direction. The last move can then still be undone.
  std::optional<Move> Shift(Vec2Int direction, Random& random);

  int numUndosRemaining = 0;
  bool CanUndo() const { return beforeLastMove.has_value(); }
  // Undoes the last move and returns it. `CanUndo` must be true, which it is only once for each move.
  Move Undo();

  // If the game is over, the state contains nothing to resume.
  StateForDiff ToState() const;

 private:
  struct Before {
    std::vector<BlockInf> blocks;
    std::int64_t score;
    Move move;
  };

  Z048Game() = default;
  void SpawnBlocks(int amount, Random& random);

  NewTileSettings settings;
  std::vector<BlockInf> blocks;
  std::int64_t score = 0;
  int previousHigh = 2;
  std::optional<Before> beforeLastMove;
};

}  // namespace Z048
