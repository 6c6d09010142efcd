#pragma once

#include <vector>

#include "Games/Separate/BlockPuzzle/PieceInfo.h"
#include "toolkit/Grid2D.h"

namespace BlockPuzzle {

// A cell of the board. Blocked cells count as filled in every line, and can never be used.
struct SlotInf {
  bool isFree = true;
  bool isBlocked = false;

  bool IsFree() const { return isFree && !isBlocked; }
  // Whether the cell counts as filled.
  bool CanCombo() const { return !IsFree(); }
  bool operator==(const SlotInf&) const = default;
};

// The board of 9 x 9 cells; (0, 0) is at the lower left.
class Board : public Grid2D<SlotInf> {
 public:
  static constexpr int SIZE = 9;

  Board() : Grid2D(SIZE, SIZE) {}
  // With blocked cells in one of the predefined patterns.
  static Board WithRandomLayout(Random& random);

  bool CanPlace(Vec2Int slot, const Shape& shape) const;
  bool CanPlaceAnywhere(const Shape& shape) const;
  void SetOccupied(Vec2Int slot, bool state) { Set(slot, {.isFree = !state, .isBlocked = Get(slot).isBlocked}); }

  // All cells of the rows, columns and boxes that the piece would complete there. It must fit.
  std::vector<Vec2Int> CheckScore(Vec2Int slot, const Shape& shape) const;

 private:
  // The cells of this rectangle if all of them are filled; otherwise none.
  std::vector<Vec2Int> CheckCombo(Vec2Int min, Vec2Int max) const;
};

}  // namespace BlockPuzzle
