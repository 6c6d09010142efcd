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

// What is saved of a game.
struct StateForDiff {
  std::int64_t score = 0;
  std::vector<BlockInf> blocks;
  bool gameIsFinished = true;
  int previousHigh = 0;
  int numUndosRemaining = 0;

  JSON_MEMBERS(score, blocks, gameIsFinished, previousHigh, numUndosRemaining)
};

// All that happens in one move, in the order in which it is shown. Played backwards it is the undo.
struct Move {
  struct Slide {
    Vec2Int from, to;
    bool merges;  // with the tile that ends its own way there

    bool operator==(const Slide&) const = default;
  };
  std::vector<Slide> slides;
  std::vector<BlockInf> merged;  // the tiles that merges have made
  std::vector<BlockInf> spawned;
  std::optional<BlockInf> newHigh;  // a tile higher than any before it
  int points = 0;
};

// One game of 2048.
class Z048Game {
 public:
  // Starts with two tiles.
  Z048Game(const NewTileSettings& settings, Random& random);
  // None when there is nothing to resume, or nothing that makes sense.
  static std::optional<Z048Game> Resume(const StateForDiff& state, const NewTileSettings& settings);

  const std::vector<BlockInf>& Blocks() const { return blocks; }
  Z048GameLogic CreateGameLogic() const;
  std::int64_t Score() const { return score; }
  bool IsOver() const { return !CreateGameLogic().IsAnyMovePossible(); }

  // None when nothing moves that way. The last move can then still be undone.
  std::optional<Move> Shift(Vec2Int direction, Random& random);

  int numUndosRemaining = 0;
  bool CanUndo() const { return beforeLastMove.has_value(); }
  // Takes the last move back, once, and returns it. `CanUndo` must hold.
  Move Undo();

  // A game that is over leaves nothing to resume.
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
