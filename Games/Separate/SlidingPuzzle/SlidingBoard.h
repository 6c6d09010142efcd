#pragma once

#include <array>
#include <vector>

#include "engine/base/Random.h"

// The sliding puzzle: a picture is cut into pieces, and the last one is removed. Pieces in the same row or column as
// the gap can slide towards it, until all are in their original positions again.
namespace SlidingPuzzle {

// The positions of the pieces. Pieces are numbered by their original positions, row by row from the top left. A cell is
// a column and a row, also from the top left. The last piece is the gap.
class SlidingBoard {
 public:
  // Starts with a solved puzzle.
  explicit SlidingBoard(Vec2Int gameField = {3, 3});

  Vec2Int GameField() const { return gameField; }
  int GhostPiece() const { return int(cells.size()) - 1; }
  Vec2Int HomeOf(int piece) const { return {piece % gameField.x, piece / gameField.x}; }
  Vec2Int PositionInGrid(int piece) const { return cells[piece]; }
  // -1 outside the board.
  int PieceAt(Vec2Int cell) const;
  bool IsSolved() const;

  // Pushes a piece, and all pieces between it and the gap, by one cell towards the gap. Returns the moved pieces, or
  // none if the piece is not in line with the gap.
  std::vector<int> Slide(int piece);
  // Slides a random neighbour of the gap, so that the puzzle can always be solved, and returns it. This is usually not
  // one of the pieces that the last four calls have moved.
  int ShuffleOnce(Random& random);

 private:
  Vec2Int gameField;
  // The position of each piece.
  std::vector<Vec2Int> cells;
  // The pieces that the last four calls of ShuffleOnce have moved, the oldest first. -1 if there were fewer calls.
  std::array<int, 4> lastShuffled{-1, -1, -1, -1};
};

}  // namespace SlidingPuzzle
