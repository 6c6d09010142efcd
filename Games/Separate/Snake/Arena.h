#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "engine/base/Random.h"

namespace Snake2 {

// The rules: a snake moves from cell to cell, grows when it eats, and must not touch a wall or itself.
//
// Cells are counted from the centre of the arena, with y pointing up.
struct Arena {
  static constexpr Vec2Int START{-3, 0};

  // The number of cells between the central one and the walls.
  Vec2Int reach{};
  float avoidFoodOnEdgesProb = 0;

  // From the head to the tail.
  std::deque<Vec2Int> segments{START};
  // The position of the tail before the last step. If the snake has grown, it is the same as now.
  Vec2Int behindTail = START;
  // Nothing if there was no free cell for it.
  std::vector<std::optional<Vec2Int>> allFood{};
  Vec2Int direction{1, 0};
  std::deque<Vec2Int> queuedInputs{};
  int pendingGrows = 0;
  int moveN = 0;

  Vec2Int Head() const { return segments.front(); }
  // The direction after all queued turns.
  Vec2Int LastDirection() const { return queuedInputs.empty() ? direction : queuedInputs.back(); }
  Vec2Int NextDirection() const { return queuedInputs.empty() ? direction : queuedInputs.front(); }
  // Ignores LastDirection() and the opposite one, as these are not turns.
  void QueueTurn(Vec2Int turn);
  // Moves by one step, with at most one turn.
  void MoveOne();

  bool HasCrashed() const { return IsObstacle(Head()); }
  bool CheckAboutToDie(Vec2Int dir) const { return IsObstacle(Head() + dir); }
  // The index of the food at the position of the head.
  std::optional<int> EatenFood() const;
  // Moves food to a free cell, usually not next to other food. If no cell is free, this food disappears.
  void PlaceFood(int food, Random& random);

 private:
  bool IsObstacle(Vec2Int cell) const;
  bool IsFree(Vec2Int cell) const;
  bool IsOnEdge(Vec2Int cell) const;
  bool IsNearFood(Vec2Int cell) const;
  std::vector<Vec2Int> FreeCells() const;
};

}  // namespace Snake2
