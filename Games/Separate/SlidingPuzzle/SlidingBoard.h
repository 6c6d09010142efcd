#pragma once

#include <array>
#include <vector>

#include "engine/base/Random.h"

// The sliding puzzle: a picture is cut into pieces, the last of which is left out. Pieces in the row or the column of
// the gap slide into it, until all are at home again.
namespace SlidingPuzzle {

// Which piece lies where. Pieces are numbered as their homes are, row by row from the top left; a cell is a column and
// a row from there. The last piece is the gap.
class SlidingBoard {
 public:
  // Solved.
  explicit SlidingBoard(Vec2Int gameField = {3, 3});

  Vec2Int GameField() const { return gameField; }
  int GhostPiece() const { return int(cells.size()) - 1; }
  Vec2Int HomeOf(int piece) const { return {piece % gameField.x, piece / gameField.x}; }
  Vec2Int PositionInGrid(int piece) const { return cells[piece]; }
  // -1 outside of the board.
  int PieceAt(Vec2Int cell) const;
  bool IsSolved() const;

  // Pushes a piece, and all between it and the gap, one cell towards the gap. Gives those that moved: none for a piece
  // that is not in line with it.
  std::vector<int> Slide(int piece);
  // Slides a neighbour of the gap, so the puzzle can always be solved; if possible none of the last few. Gives it.
  int ShuffleOnce(Random& random);

 private:
  Vec2Int gameField;
  // Of each piece.
  std::vector<Vec2Int> cells;
  // The oldest first.
  std::array<int, 4> lastShuffled{-1, -1, -1, -1};
};

}  // namespace SlidingPuzzle
