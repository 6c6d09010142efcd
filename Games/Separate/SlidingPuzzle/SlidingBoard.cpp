/*
 * Stores one cell per piece with the gap as the last entry, so that every move is a series of
 * swaps with that entry. Shuffling also goes through Slide, which is why each position can be
 * played back to the solved one.
 */
#include "Games/Separate/SlidingPuzzle/SlidingBoard.h"

#include <algorithm>

namespace SlidingPuzzle {
namespace {

constexpr std::array<Vec2Int, 4> DIRECTIONS{{{1, 0}, {-1, 0}, {0, 1}, {0, -1}}};
// After this many attempts, a piece that was moved recently may be moved again.
constexpr int PICKY_TRIES = 8;

}  // namespace

SlidingBoard::SlidingBoard(Vec2Int gameField) : gameField(gameField) {
  for (int piece = 0; piece < gameField.x * gameField.y; ++piece) cells.push_back(HomeOf(piece));
}

int SlidingBoard::PieceAt(Vec2Int cell) const {
  auto found = std::ranges::find(cells, cell);
  return found == cells.end() ? -1 : int(found - cells.begin());
}

bool SlidingBoard::IsSolved() const {
  // The gap needs no check: when all others are at home, only its own cell is left.
  for (int piece = 0; piece < GhostPiece(); ++piece) {
    if (cells[piece] != HomeOf(piece)) return false;
  }
  return true;
}

std::vector<int> SlidingBoard::Slide(int piece) {
  // A reference, so each swap below moves the gap on, while `pushed` has to be a copy. In a solved
  // 3x3 puzzle, pressing piece 6 gives the step (-1, 0), moves 7 and then 6, and leaves the gap in
  // the old cell of 6.
  Vec2Int& gap = cells.back();
  Vec2Int pushed = cells[piece], way = pushed - gap;
  if (way.x != 0 && way.y != 0) return {};

  Vec2Int step{std::clamp(way.x, -1, 1), std::clamp(way.y, -1, 1)};
  std::vector<int> moved;
  while (gap != pushed) {
    moved.push_back(PieceAt(gap + step));
    std::swap(cells[moved.back()], gap);
  }
  return moved;
}

int SlidingBoard::ShuffleOnce(Random& random) {
  for (int tries = 0;; ++tries) {
    int piece = PieceAt(cells.back() + random.Element(DIRECTIONS));
    // Tries again outside the board. The limit prevents an endless loop in a corner, where both
    // neighbours of the gap may have moved recently.
    if (piece < 0 || (tries < PICKY_TRIES && std::ranges::count(lastShuffled, piece) > 0)) continue;
    std::shift_left(lastShuffled.begin(), lastShuffled.end(), 1);
    lastShuffled.back() = piece;
    Slide(piece);
    return piece;
  }
}

}  // namespace SlidingPuzzle
