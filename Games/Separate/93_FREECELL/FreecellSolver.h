#pragma once

#include <optional>
#include <vector>

#include "Games/Separate/93_FREECELL/FreecellTable.h"
#include "engine/base/Random.h"

namespace Freecell {

// A best-first search for a way to win.
class Solver {
 public:
  struct Options {
    // Gives up after this many positions.
    int maxPositions = 100'000;
    // The size of random errors in evaluating a position, in cards, to imitate a person.
    float misjudgement = 0;
  };
  struct Result {
    // The player's moves, without the automatic ones. Nothing if no win was found.
    std::optional<std::vector<CardMove>> moves;
    int positionsSeen = 0;
  };

  static Result Solve(const Table& start, const Options& options, Random& random);
  // Repeats the search with different random errors until it finds a win or has used up all attempts.
  static Result SolveStubbornly(const Table& start, int attempts, Random& random);
};

// Makes a move of the player and the automatic ones that follow.
void Play(Table& table, const CardMove& move);
// Whether the moves are all legal and win the game.
bool IsWonBy(Table table, const std::vector<CardMove>& moves);

}  // namespace Freecell
