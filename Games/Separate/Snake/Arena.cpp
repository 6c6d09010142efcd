/*
 * Implements the rules of the snake on a grid, without drawing or timing. Turns wait in a queue
 * and MoveOne() uses up at most one per step; the caller then asks whether the head has met food
 * or an obstacle. Food is placed by random attempts that become less choosy, and finally from a
 * list of the free cells.
 */
#include "Games/Separate/Snake/Arena.h"

namespace Snake2 {
namespace {

// After this many attempts, food may be next to other food.
constexpr int CHOOSY_ATTEMPTS = 4;
// After this many attempts the arena is so full that any free cell will do.
constexpr int MOST_ATTEMPTS = 200;

}  // namespace

void Arena::QueueTurn(Vec2Int turn) {
  // Compares with the last queued turn, not the current direction: heading right, up and then left
  // are both accepted. The zero vector needs its own check, as its x of 0 would pass for a
  // vertical turn.
  bool isAcross = (turn.x == 0) != (LastDirection().x == 0);
  if (turn != Vec2Int{} && isAcross) queuedInputs.push_back(turn);
}

void Arena::MoveOne() {
  direction = NextDirection();
  if (!queuedInputs.empty()) queuedInputs.pop_front();

  // Must be read before the tail is removed. If the snake grows, the tail stays and both positions
  // are equal, which is how the drawing code recognises growth.
  behindTail = segments.back();
  segments.push_front(Head() + direction);
  if (pendingGrows > 0) {
    --pendingGrows;
  } else {
    segments.pop_back();
  }
  ++moveN;
}

std::optional<int> Arena::EatenFood() const {
  auto found = std::find(allFood.begin(), allFood.end(), Head());
  if (found == allFood.end()) return std::nullopt;
  return int(found - allFood.begin());
}

void Arena::PlaceFood(int food, Random& random) {
  for (int i = 0; i < MOST_ATTEMPTS; ++i) {
    Vec2Int cell{random.Range(-reach.x, reach.x + 1), random.Range(-reach.y, reach.y + 1)};
    if (IsOnEdge(cell) && random.NextDouble() < avoidFoodOnEdgesProb) continue;
    // The food's old cell still counts as taken here, so food never lands where it was.
    if (!IsFree(cell) || (i < CHOOSY_ATTEMPTS && IsNearFood(cell))) continue;
    allFood[food] = cell;
    return;
  }
  // Chooses among all free cells, now without regard to edges or other food.
  std::vector<Vec2Int> cells = FreeCells();
  allFood[food] = cells.empty() ? std::nullopt : std::optional(random.Element(cells));
}

bool Arena::IsObstacle(Vec2Int cell) const {
  if (std::abs(cell.x) > reach.x || std::abs(cell.y) > reach.y) return true;
  // Skips the head, which would otherwise always collide with itself. The tail counts even if it
  // is about to move away, so CheckAboutToDie() also reports its present cell.
  return std::find(segments.begin() + 1, segments.end(), cell) != segments.end();
}

bool Arena::IsFree(Vec2Int cell) const {
  return cell != Head() && !IsObstacle(cell) && std::find(allFood.begin(), allFood.end(), cell) == allFood.end();
}

bool Arena::IsOnEdge(Vec2Int cell) const { return std::abs(cell.x) == reach.x || std::abs(cell.y) == reach.y; }

bool Arena::IsNearFood(Vec2Int cell) const {
  return std::ranges::any_of(allFood, [&](const std::optional<Vec2Int>& food) {
    return food && std::abs(food->x - cell.x) + std::abs(food->y - cell.y) <= 1;
  });
}

std::vector<Vec2Int> Arena::FreeCells() const {
  std::vector<Vec2Int> cells;
  for (int y = -reach.y; y <= reach.y; ++y) {
    for (int x = -reach.x; x <= reach.x; ++x) {
      if (IsFree({x, y})) cells.push_back({x, y});
    }
  }
  return cells;
}

}  // namespace Snake2
