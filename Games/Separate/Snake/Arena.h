#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "engine/base/Random.h"

namespace Snake2 {

// The rules: a snake steps from cell to cell, grows by what it eats, and must touch neither a wall nor itself.
//
// Cells count from the middle of the arena, y up.
struct Arena {
  static constexpr Vec2Int START{-3, 0};

  // How many cells lie between the middle one and the walls.
  Vec2Int reach{};
  float avoidFoodOnEdgesProb = 0;

  // The head first, the tail last.
  std::deque<Vec2Int> segments{START};
  // Where the tail was before the last step; its own cell when the snake grew.
  Vec2Int behindTail = START;
  // None where no cell was left for it.
  std::vector<std::optional<Vec2Int>> allFood{};
  Vec2Int direction{1, 0};
  std::deque<Vec2Int> queuedInputs{};
  int pendingGrows = 0;
  int moveN = 0;

  Vec2Int Head() const { return segments.front(); }
  // Where it will go once all turns that were asked for are made.
  Vec2Int LastDirection() const { return queuedInputs.empty() ? direction : queuedInputs.back(); }
  Vec2Int NextDirection() const { return queuedInputs.empty() ? direction : queuedInputs.front(); }
  // Straight on and backwards are no turns, and are dropped.
  void QueueTurn(Vec2Int turn);
  // With one turn at most.
  void MoveOne();

  bool HasCrashed() const { return IsObstacle(Head()); }
  bool CheckAboutToDie(Vec2Int dir) const { return IsObstacle(Head() + dir); }
  // Which food lies under the head.
  std::optional<int> EatenFood() const;
  // Moves it to a free cell, if possible not next to other food.
  void PlaceFood(int food, Random& random);

 private:
  bool IsObstacle(Vec2Int cell) const;
  bool IsFree(Vec2Int cell) const;
  bool IsOnEdge(Vec2Int cell) const;
  bool IsNearFood(Vec2Int cell) const;
  std::vector<Vec2Int> FreeCells() const;
};

}  // namespace Snake2
