#pragma once

#include <optional>
#include <vector>

#include "Games/Separate/93_FREECELL/FreecellTable.h"
#include "engine/base/Random.h"

namespace Freecell {

// Looks for a way to win by following the most promising position first.
class Solver {
 public:
  struct Options {
    // Gives up after so many positions.
    int maxPositions = 100'000;
    // How far a position's worth is misjudged at random, in cards. A person misjudges too.
    float misjudgement = 0;
  };
  struct Result {
    // The player's moves; the automatic ones follow by themselves. None when no win was found.
    std::optional<std::vector<CardMove>> moves;
    int positionsSeen = 0;
  };

  static Result Solve(const Table& start, const Options& options, Random& random);
  // Searches again and again, each time judging a little differently, until it finds a win or has tried often enough.
  static Result SolveStubbornly(const Table& start, int attempts, Random& random);
};

// Makes the player's move and the automatic ones that follow it.
void Play(Table& table, const CardMove& move);
// Whether the moves are all legal and win the game.
bool IsWonBy(Table table, const std::vector<CardMove>& moves);

}  // namespace Freecell
